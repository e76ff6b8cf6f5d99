using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Tolva2.Stage;

/// <summary>A setting of the configuration with an extreme value, such as 0 or the largest valid number.</summary>
sealed record ExtremeSetting(string Config, string Field, JToken Value)
{
    static readonly JToken[] EmptyValues = ["", new JArray(), new JObject(), JValue.CreateNull()];
    static readonly JToken UnknownValue = new JArray("?");

    /// <summary>Content of a configuration file that changes only this setting.</summary>
    public string ConfigurationJson =>
        new JObject { [Config] = new JObject { [Field] = Value } }.ToString();

    public override string ToString()
    {
        var value = Value.ToString(Newtonsoft.Json.Formatting.None);
        return $"{Config}.{Field} as {(value.Length > 60 ? value[..60] + "…" : value)}";
    }

    /// <summary>Returns all extreme values that the game accepts, and the number of those that it ignores.</summary>
    public static List<ExtremeSetting> FindAll(out int invalidCount)
    {
        var taken = new List<ExtremeSetting>();
        invalidCount = 0;
        foreach (var feature in new FeatureConfiguration().All)
        foreach (var field in ConfigValueReader.GetFields(feature.Settings.GetType()))
        {
            var usual = field.ValueProvider!.GetValue(feature.Settings);
            foreach (
                var value in MakeExtremeValues(ToJsonToken(usual), value =>
                    IsValidForField(value, field, usual)
                )
            )
                if (IsValidForField(value, field, usual))
                    taken.Add(new(feature.Settings.GetType().Name, field.PropertyName!, value));
                else
                    invalidCount++;
        }
        return taken;
    }

    static bool IsValidForField(JToken value, JsonProperty field, object? defaultValue) =>
        ConfigValueReader.TryReadFieldValue(value, field, defaultValue, out _);

    /// <summary>Converts a default value to JSON. If it is a text with JSON, parses it, so that its numbers can change.</summary>
    static JToken ToJsonToken(object? defaultValue) =>
        defaultValue is string text && text.TrimStart() is ['{' or '[', ..] ? JToken.Parse(text)
        : defaultValue is null ? JValue.CreateNull()
        : JToken.FromObject(defaultValue);

    static IEnumerable<JToken> MakeExtremeValues(JToken defaultValue, Predicate<JToken> isValid)
    {
        long most = int.MaxValue;
        while (most > 1 && !isValid(ReplaceNumbers(defaultValue, most)))
            most /= 2;
        return new[] { 0, -1, most, int.MaxValue }
            .Select(number => ReplaceNumbers(defaultValue, number))
            .Concat(EmptyValues)
            .Append(ReplaceWhere(defaultValue, UnknownValue, isReplaced: _ => true))
            .Where(value => !JToken.DeepEquals(value, defaultValue))
            .Distinct(JToken.EqualityComparer);
    }

    static JToken ReplaceNumbers(JToken value, long number) =>
        ReplaceWhere(value, number, leaf => leaf.Type is JTokenType.Integer or JTokenType.Float);

    /// <summary>Returns a copy of the value in which all numbers or texts that match the condition are replaced.</summary>
    static JToken ReplaceWhere(JToken value, JToken replacement, Predicate<JToken> isReplaced) =>
        value switch
        {
            JArray items => new JArray(
                items.Select(item => ReplaceWhere(item, replacement, isReplaced))
            ),
            JObject members => new JObject(
                members
                    .Properties()
                    .Select(member => new JProperty(
                        member.Name,
                        ReplaceWhere(member.Value, replacement, isReplaced)
                    ))
            ),
            _ => (isReplaced(value) ? replacement : value).DeepClone(),
        };
}
