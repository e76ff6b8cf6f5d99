using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Tolva2.Stage;

/// <summary>One value of the configuration, as far off as its rules allow.</summary>
sealed record Extreme(string Config, string Field, JToken Value)
{
    static readonly JToken[] Nothings = ["", new JArray(), new JObject(), JValue.CreateNull()];
    static readonly JToken Stranger = new JArray("?");

    /// <summary>The text of a file that is laid over the shipped one.</summary>
    public string File => new JObject { [Config] = new JObject { [Field] = Value } }.ToString();

    public override string ToString()
    {
        var value = Value.ToString(Newtonsoft.Json.Formatting.None);
        return $"{Config}.{Field} as {(value.Length > 60 ? value[..60] + "…" : value)}";
    }

    /// <summary>Those that the game refuses are counted only: it keeps its default, which is played every day.</summary>
    public static List<Extreme> FindAll(out int refused)
    {
        var taken = new List<Extreme>();
        refused = 0;
        foreach (var feature in new FeatureConfiguration().All)
        foreach (var field in ConfigValueReader.GetFields(feature.Settings.GetType()))
        {
            var usual = field.ValueProvider!.GetValue(feature.Settings);
            foreach (var value in Around(ToToken(usual), value => IsTaken(value, field, usual)))
                if (IsTaken(value, field, usual))
                    taken.Add(new(feature.Settings.GetType().Name, field.PropertyName!, value));
                else
                    refused++;
        }
        return taken;
    }

    static bool IsTaken(JToken value, JsonProperty field, object? usual) =>
        ConfigValueReader.TryRead(value, field, usual, out _);

    /// <summary>Documents are texts, whose numbers count as well.</summary>
    static JToken ToToken(object? usual) =>
        usual is string text && text.TrimStart() is ['{' or '[', ..] ? JToken.Parse(text)
        : usual is null ? JValue.CreateNull()
        : JToken.FromObject(usual);

    static IEnumerable<JToken> Around(JToken usual, Predicate<JToken> isTaken)
    {
        long most = int.MaxValue;
        while (most > 1 && !isTaken(WithNumbers(usual, most)))
            most /= 2;
        return new[] { 0, -1, most, int.MaxValue }
            .Select(number => WithNumbers(usual, number))
            .Concat(Nothings)
            .Append(With(usual, Stranger, isMeant: _ => true))
            .Where(value => !JToken.DeepEquals(value, usual))
            .Distinct(JToken.EqualityComparer);
    }

    static JToken WithNumbers(JToken value, long number) =>
        With(value, number, leaf => leaf.Type is JTokenType.Integer or JTokenType.Float);

    /// <summary>Puts the same into each place that is meant.</summary>
    static JToken With(JToken value, JToken other, Predicate<JToken> isMeant) =>
        value switch
        {
            JArray items => new JArray(items.Select(item => With(item, other, isMeant))),
            JObject members => new JObject(
                members
                    .Properties()
                    .Select(member => new JProperty(
                        member.Name,
                        With(member.Value, other, isMeant)
                    ))
            ),
            _ => (isMeant(value) ? other : value).DeepClone(),
        };
}
