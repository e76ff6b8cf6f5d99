using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Tolva2.Stage;

/// <summary>Changes some random numbers and switches of the shipped configuration, within the valid range.</summary>
static class RandomConfiguration
{
    const double DefaultChangeChance = 0.03;

    /// <summary>Large features that are off by default, with the chance of switching them on.</summary>
    static readonly Dictionary<string, double> SwitchChances = new()
    {
        [nameof(BattleRoyaleConfig)] = 1 / 3d,
        [nameof(DataSavingConfig)] = 1 / 3d,
        [nameof(JourneyConfig)] = 1 / 3d,
        [nameof(WorldFixedOrderConfig)] = 1 / 3d,
    };

    /// <summary>Returns the content of a configuration file with the changes. It depends only on the seed.</summary>
    public static string MakeJson(int seed)
    {
        var random = new Random(seed);
        var shipped = new FeatureConfiguration();
        shipped.InitializeAllFeatures();
        var drawn = new JObject();
        foreach (var config in shipped.All.Select(feature => feature.Settings))
        {
            var fields = new JObject();
            foreach (var field in ConfigValueReader.GetFields(config.GetType()))
                if (
                    random.NextDouble() < GetChangeChance(field, config)
                    && RandomizeField(field, config, random) is { } value
                )
                    fields[field.PropertyName!] = value;
            if (fields.Count > 0)
                drawn[config.GetType().Name] = fields;
        }
        return drawn.ToString();
    }

    static double GetChangeChance(JsonProperty field, FeatureConfig config) =>
        field.PropertyName == nameof(OptionalFeatureConfig.IsEnabled)
            ? SwitchChances.GetValueOrDefault(config.GetType().Name, DefaultChangeChance)
            : DefaultChangeChance;

    static JToken? RandomizeField(JsonProperty field, FeatureConfig config, Random random)
    {
        if (field.ValueProvider!.GetValue(config) is not { } usual || MustStayOff(field, config))
            return null;
        var moved = Randomize(JToken.FromObject(usual), random);
        return ConfigValueReader.TryReadFieldValue(moved, field, usual, out _) ? moved : null;
    }

    /// <summary>Whether the field switches on an unfinished feature, which only the shipped configuration switches off.</summary>
    static bool MustStayOff(JsonProperty field, FeatureConfig config) =>
        field.PropertyName == nameof(OptionalFeatureConfig.IsEnabled)
        && !config.GetIsEnabledValue()
        && ((FeatureConfig)Activator.CreateInstance(config.GetType())!).GetIsEnabledValue();

    static JToken Randomize(JToken value, Random random) =>
        value.Type switch
        {
            JTokenType.Boolean => !(bool)value,
            JTokenType.Integer => (long)((long)value * random.NextDouble() * 2),
            JTokenType.Float => (double)value * random.NextDouble() * 2,
            JTokenType.Array => new JArray(value.Select(item => Randomize(item, random))),
            _ => value,
        };
}
