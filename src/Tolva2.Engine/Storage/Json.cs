using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Newtonsoft.Json;

namespace Tolva2.Engine;

/// <summary>Documents as text. Type names in a document are never honoured.</summary>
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

    /// <exception cref="JsonException">The text is no such document.</exception>
    public static T? Parse<T>(string text) => JsonConvert.DeserializeObject<T>(text, Plain);

    /// <summary>A key that nobody knows is an error too.</summary>
    /// <exception cref="JsonException">The text is no such document.</exception>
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

    /// <summary>Writes so that an object that stands in two places is one object again when it is read.</summary>
    public static string SerializeWithReferences(object? value) =>
        JsonConvert.SerializeObject(value, WithReferences);

    /// <exception cref="JsonException">The text is no such document.</exception>
    public static T? ParseWithReferences<T>(string text) =>
        JsonConvert.DeserializeObject<T>(text, WithReferences);
}
