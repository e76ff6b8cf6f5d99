using System.Collections;
using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Tolva2.Configuration;

/// <summary>
/// Reads single values from configuration files. Rejects values of the wrong type, values that break a validation attribute of
/// their field, and empty values if the default is not empty.
/// </summary>
static class ConfigValueReader
{
    /// <summary>The resolver that all serializers share. It inspects each type only once.</summary>
    static readonly IContractResolver Contracts = new JsonSerializer().ContractResolver;

    static readonly LimitsAttribute DefaultLimits = new();

    /// <summary>Returns the fields that a configuration file can set, beginning with those of the base class.</summary>
    public static IEnumerable<JsonProperty> GetFields(Type config) =>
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

    public static bool TryReadFieldValue(
        JToken value,
        JsonProperty field,
        object? defaultValue,
        out object? result
    )
    {
        result = null;
        if (value is JContainer && GetRules(field).OfType<JsonTextAttribute>().Any())
            value = value.ToString(Formatting.None);
        try
        {
            if (!MatchesType(value, field.PropertyType!))
                return false;
            result = value.ToObject(field.PropertyType!);
            return Equals(result, defaultValue)
                || (
                    (!IsEmptyUnlikeDefault(result, defaultValue) || CanBeEmpty(field))
                    && SatisfiesRules(result, field, defaultValue)
                );
        }
        catch (Exception e)
            when (e is JsonException or OverflowException or FormatException or ArgumentException)
        {
            return false;
        }
    }

    /// <summary>Whether a string is valid JSON that can be converted to this type.</summary>
    public static bool MatchesType(string json, Type type)
    {
        try
        {
            return MatchesType(JToken.Parse(json), type);
        }
        catch (JsonException)
        {
            return false;
        }
    }

    /// <summary>Whether a value has the right type. The serializer does not check this: it would even convert 5 to "5".</summary>
    static bool MatchesType(JToken value, Type type)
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
                && items.All(item => MatchesType(item, list.CollectionItemType!)),
            JsonDictionaryContract map => value is JObject entries
                && entries
                    .PropertyValues()
                    .All(entry => MatchesType(entry, map.DictionaryValueType!)),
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
                        || IsIgnoredNull(member.Value, field)
                        || TryReadFieldValue(member.Value, field, defaultValue: null, out _)
                    ),
            _ => value.Type != JTokenType.Null,
        };
    }

    /// <summary>Whether the value is null and its field allows that. The field then keeps its default.</summary>
    static bool IsIgnoredNull(JToken value, JsonProperty field) =>
        value.Type == JTokenType.Null && field.NullValueHandling == NullValueHandling.Ignore;

    static bool IsEmptyUnlikeDefault(object? value, object? defaultValue) =>
        value switch
        {
            ICollection items => items.Count == 0 && defaultValue is ICollection { Count: > 0 },
            "" or "[]" or "{}" => defaultValue is string { Length: > 0 },
            _ => false,
        };

    static bool CanBeEmpty(JsonProperty field) =>
        GetRules(field).OfType<JsonTextAttribute>().Any(rule => rule.CanBeEmpty);

    static bool SatisfiesRules(object? value, JsonProperty field, object? defaultValue) =>
        GetRules(field).All(rule => rule.IsValid(value))
        && GetLimits(field).Allows(value, defaultValue);

    static LimitsAttribute GetLimits(JsonProperty field) =>
        field
            .AttributeProvider!.GetAttributes(typeof(LimitsAttribute), inherit: true)
            .Cast<LimitsAttribute>()
            .FirstOrDefault(DefaultLimits);

    static ValidationAttribute[] GetRules(JsonProperty field) =>
        [
            .. field
                .AttributeProvider!.GetAttributes(typeof(ValidationAttribute), inherit: true)
                .Cast<ValidationAttribute>(),
        ];
}
