using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Newtonsoft.Json;

namespace Tolva2.Engine;

/// <summary>
/// Converts objects to JSON and back. Type names in the JSON are ignored, so a file cannot choose which classes are created.
/// </summary>
public static class Json
{
    static readonly JsonSerializerSettings Plain = new()
    {
        TypeNameHandling = TypeNameHandling.None,
        MetadataPropertyHandling = MetadataPropertyHandling.Ignore,
        DateParseHandling = DateParseHandling.None,
        Culture = CultureInfo.InvariantCulture,
        MaxDepth = 64,
    };

    static readonly JsonSerializerSettings Strict = new(Plain)
    {
        MissingMemberHandling = MissingMemberHandling.Error,
    };

    static readonly JsonSerializerSettings WithReferences = new(Plain)
    {
        MetadataPropertyHandling = MetadataPropertyHandling.Default,
        PreserveReferencesHandling = PreserveReferencesHandling.Objects,
    };

    public static string Serialize(object? value, bool indented = false) =>
        JsonConvert.SerializeObject(value, indented ? Formatting.Indented : Formatting.None, Plain);

    /// <exception cref="JsonException">The text is not valid JSON for this type.</exception>
    public static T? Parse<T>(string text) => JsonConvert.DeserializeObject<T>(text, Plain);

    /// <summary>Does the same as <see cref="Parse"/>, but a property that T does not have is an error.</summary>
    /// <exception cref="JsonException">The text is not valid JSON for this type.</exception>
    public static T? ParseStrictly<T>(string text) =>
        JsonConvert.DeserializeObject<T>(text, Strict);

    public static bool TryParse<T>(string? text, [NotNullWhen(true)] out T? value)
    {
        value = default;
        if (string.IsNullOrEmpty(text))
            return false;
        try
        {
            value = Parse<T>(text);
        }
        catch (JsonException)
        {
            return false;
        }
        return value is not null;
    }

    /// <summary>
    /// Converts an object to JSON. If two properties refer to the same object, they still do so after
    /// <see cref="ParseWithReferences"/>.
    /// </summary>
    public static string SerializeWithReferences(object? value) =>
        JsonConvert.SerializeObject(value, WithReferences);

    /// <exception cref="JsonException">The text is not valid JSON for this type.</exception>
    public static T? ParseWithReferences<T>(string text) =>
        JsonConvert.DeserializeObject<T>(text, WithReferences);
}
