using System.Collections;
using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Tolva2.Configuration;

/// <summary>
/// Reads single values of a configuration, and refuses what their field cannot be: another kind of value, one that breaks
/// a rule written beside the field, or nothing where there is something by default.
/// </summary>
static class ConfigValue
{
    /// <summary>Those of the reader itself, so that each type is looked into once.</summary>
    static readonly IContractResolver Contracts = new JsonSerializer().ContractResolver;

    static readonly LimitsAttribute UsualLimits = new();

    /// <summary>The fields that a file can set, those of the base class first.</summary>
    public static IEnumerable<JsonProperty> FieldsOf(Type config) =>
        ((JsonObjectContract)Contracts.ResolveContract(config))
            .Properties.Where(field => field.Writable)
            .OrderBy(field => field.DeclaringType == config);

    public static JsonProperty? FindField(Type config, string name) =>
        ((JsonObjectContract)Contracts.ResolveContract(config)).Properties.GetClosestMatchProperty(
            name
        )
            is { Writable: true } field
            ? field
            : null;

    public static bool TryRead(JToken value, JsonProperty field, object? usual, out object? read)
    {
        read = null;
        if (value is JContainer && RulesOf(field).OfType<DocumentAttribute>().Any())
            value = value.ToString(Formatting.None);
        try
        {
            if (!Suits(value, field.PropertyType!))
                return false;
            read = value.ToObject(field.PropertyType!);
            return Equals(read, usual)
                || (
                    (!IsEmptied(read, usual) || CanBeEmpty(field)) && KeepsRules(read, field, usual)
                );
        }
        catch (Exception e)
            when (e is JsonException or OverflowException or FormatException or ArgumentException)
        {
            return false;
        }
    }

    /// <summary>Whether the text is a document that can be read as this type.</summary>
    public static bool Suits(string document, Type type)
    {
        try
        {
            return Suits(JToken.Parse(document), type);
        }
        catch (JsonException)
        {
            return false;
        }
    }

    /// <summary>Whether the value is of this kind, for the reader would bend nearly anything into it.</summary>
    static bool Suits(JToken value, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(bool))
            return value.Type == JTokenType.Boolean;
        if (type == typeof(string))
            return value.Type == JTokenType.String;
        if (type.IsEnum)
            return Enum.TryParse(type, value.ToString(), out var member)
                && Enum.IsDefined(type, member!);
        if (type == typeof(float) || type == typeof(double))
            return value.Type is JTokenType.Integer or JTokenType.Float
                && float.IsFinite((float)value);
        if (type.IsPrimitive)
            return value.Type == JTokenType.Integer;
        if (type.IsAssignableTo(typeof(JToken)))
            return type.IsInstanceOfType(value);
        return Contracts.ResolveContract(type) switch
        {
            JsonArrayContract list => value is JArray items
                && items.All(item => Suits(item, list.CollectionItemType!)),
            JsonDictionaryContract map => value is JObject entries
                && entries.PropertyValues().All(entry => Suits(entry, map.DictionaryValueType!)),
            JsonObjectContract document => value is JObject members
                && document.Properties.All(field =>
                    field.Required != Required.Always
                    || members.TryGetValue(
                        field.PropertyName!,
                        StringComparison.OrdinalIgnoreCase,
                        out _
                    )
                )
                && members
                    .Properties()
                    .All(member =>
                        FindField(type, member.Name) is not { } field
                        || IsLeftOut(member.Value, field)
                        || TryRead(member.Value, field, usual: null, out _)
                    ),
            _ => value.Type != JTokenType.Null,
        };
    }

    /// <summary>Some fields may be null in a document, which says no more than if they were not there.</summary>
    static bool IsLeftOut(JToken value, JsonProperty field) =>
        value.Type == JTokenType.Null && field.NullValueHandling == NullValueHandling.Ignore;

    static bool IsEmptied(object? value, object? usual) =>
        value switch
        {
            ICollection items => items.Count == 0 && usual is ICollection { Count: > 0 },
            "" or "[]" or "{}" => usual is string { Length: > 0 },
            _ => false,
        };

    static bool CanBeEmpty(JsonProperty field) =>
        RulesOf(field).OfType<DocumentAttribute>().Any(rule => rule.CanBeEmpty);

    static bool KeepsRules(object? value, JsonProperty field, object? usual) =>
        RulesOf(field).All(rule => rule.IsValid(value)) && LimitsOf(field).Allows(value, usual);

    static LimitsAttribute LimitsOf(JsonProperty field) =>
        field
            .AttributeProvider!.GetAttributes(typeof(LimitsAttribute), inherit: true)
            .Cast<LimitsAttribute>()
            .FirstOrDefault(UsualLimits);

    static ValidationAttribute[] RulesOf(JsonProperty field) =>
        [
            .. field
                .AttributeProvider!.GetAttributes(typeof(ValidationAttribute), inherit: true)
                .Cast<ValidationAttribute>(),
        ];
}
