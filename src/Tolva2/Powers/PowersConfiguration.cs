using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;
using Tolva2.Characters;

namespace Tolva2.Powers;

/// <summary>Unit of the value that grows with a power's level.</summary>
public enum PowerUpgradeUnits
{
    None = 0,
    Percentage = 1,
    Seconds = 2,
    Range = 3,
    Damage = 4,
}

/// <summary>Entry of a power in data/powers.json.</summary>
/// <param name="Sound">Name of the sound that plays when the power is activated.</param>
/// <param name="Levels">Number of levels that the power has.</param>
/// <param name="First">Settings at the first level.</param>
/// <param name="Last">Settings that are different at the last level. They change evenly from level to level.</param>
/// <param name="Steps">Settings that cannot change evenly, each with a list of values that is spread over the levels.</param>
/// <param name="Icon">Parts of the icon from back to front. <see cref="PowerIcons"/> draws them.</param>
public sealed record PowerDataRow(
    string Sound,
    PowerUpgradeUnits Unit,
    int Levels,
    JObject? First,
    JObject? Last,
    IReadOnlyDictionary<string, IReadOnlyList<JToken>>? Steps,
    IReadOnlyList<string> Icon
);

/// <summary>Settings of all powers by level, from data/powers.json. A configuration can replace them.</summary>
public sealed class PowersConfiguration : IService
{
    /// <summary>
    /// Reads settings by their full names, such as "Multiplier". Only configurations use short names, such as "m".
    /// </summary>
    static readonly JsonSerializer MemberNameSerializer = JsonSerializer.Create(
        new()
        {
            ContractResolver = new MemberNameResolver(),
            MissingMemberHandling = MissingMemberHandling.Error,
        }
    );

    readonly Dictionary<PowerType, PowerDataRow> _rows = [];
    readonly Dictionary<PowerType, List<PowerSettingsBase>> _levels = [];

    public void OnServiceInitialize()
    {
        if (!FeatureManager.Configuration.CharacterPowers.Config.IsEnabled)
            return;
        foreach (
            var (type, row) in DataFiles.Load<Dictionary<PowerType, PowerDataRow>>("powers.json")
        )
            if (PowersFactory.GetSettingsType(type) is { } settings)
                Safely.Run(
                    () =>
                        (_rows[type], _levels[type]) = (
                            row,
                            MakeSettingsForAllLevels(row, settings)
                        ),
                    $"Reading the power {type} from powers.json"
                );
        if (
            FeatureManager.Configuration.CharacterPowers.Config.PowersConfigJson
            is not ("" or "{}")
                and var document
        )
            InitializeFromJson(document);
    }

    /// <summary>Returns the settings at a level, or at the last one if there are fewer. Returns null if there are none.</summary>
    public PowerSettingsBase? GetSettings(PowerType type, int level)
    {
        if (_levels.GetValueOrDefault(type) is { Count: > 0 } levels)
            return levels[Math.Clamp(level - 1, 0, levels.Count - 1)];
        Log.Error($"Settings for {type} not found");
        return null;
    }

    public PowerUpgradeUnits GetUpgradeUnit(PowerType type) =>
        _rows.GetValueOrDefault(type)?.Unit ?? default;

    public string? GetActivationSoundName(PowerType type) => _rows.GetValueOrDefault(type)?.Sound;

    /// <summary>Returns null if the power is unknown.</summary>
    public Picture? GetIcon(PowerType type) =>
        _rows.GetValueOrDefault(type) is { } row ? PowerIcons.Get(type, row.Icon) : null;

    /// <summary>Replaces the settings of all powers. A power that is missing in the text has no settings afterwards.</summary>
    public void InitializeFromJson(string json)
    {
        Dictionary<PowerType, List<PowerSettingsBase>> read = [];
        try
        {
            var document = Json.Parse<JObject>(json) ?? [];
            foreach (var type in _levels.Keys)
                read[type] =
                [
                    .. from level in document[$"{type}"]?["s"]?["l"] ?? new JArray()
                    select (PowerSettingsBase)level.ToObject(PowersFactory.GetSettingsType(type)!)!,
                ];
        }
        catch (Exception fault) when (fault is JsonException or InvalidOperationException)
        {
            Log.Error(
                $"PowersConfigJson cannot be read. Powers keep the settings of powers.json: {fault.Message}"
            );
            return;
        }
        foreach (var (type, levels) in read)
            _levels[type] = levels;
    }

    static List<PowerSettingsBase> MakeSettingsForAllLevels(PowerDataRow row, Type settingsType) =>
        [
            .. from level in Enumerable.Range(0, row.Levels)
            let share = row.Levels > 1 ? level / (row.Levels - 1f) : 0
            select (PowerSettingsBase)
                InterpolateLevelNumbers(row, share).ToObject(settingsType, MemberNameSerializer)!,
        ];

    static JObject InterpolateLevelNumbers(PowerDataRow row, float levelFraction)
    {
        var numbers = new JObject(row.First ?? []);
        foreach (var (name, last) in row.Last ?? [])
            numbers[name] = float.Lerp((float)numbers[name]!, (float)last!, levelFraction);
        if (row.Steps is not null)
            foreach (var (name, steps) in row.Steps)
                numbers[name] = steps[(int)(levelFraction * (steps.Count - 1))];
        return numbers;
    }

    sealed class MemberNameResolver : DefaultContractResolver
    {
        protected override JsonProperty CreateProperty(
            System.Reflection.MemberInfo member,
            MemberSerialization memberSerialization
        )
        {
            var property = base.CreateProperty(member, memberSerialization);
            property.PropertyName = member.Name;
            return property;
        }
    }
}
