using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;
using Tolva2.Characters;

namespace Tolva2.Powers;

/// <summary>In what the number of a power is counted that grows with its level.</summary>
public enum PowerUpgradeUnits
{
    None = 0,
    Percentage = 1,
    Seconds = 2,
    Range = 3,
    Damage = 4,
}

/// <summary>What data/powers.json says of a power.</summary>
/// <param name="Sound">Heard at its release.</param>
/// <param name="Levels">How many there are.</param>
/// <param name="First">The numbers of the first level.</param>
/// <param name="Last">Those that are others on the last level; they change in equal steps.</param>
/// <param name="Steps">What cannot grow evenly: the values that follow each other over the levels.</param>
/// <param name="Icon">Its parts from back to front, each a colour and a path on a field of 100 by 100.</param>
public sealed record PowerDataRow(
    string Sound,
    PowerUpgradeUnits Unit,
    int Levels,
    JObject? First,
    JObject? Last,
    IReadOnlyDictionary<string, IReadOnlyList<JToken>>? Steps,
    IReadOnlyList<string> Icon
);

/// <summary>The numbers of each power by its level, over which a configuration may lay others.</summary>
public sealed class PowersConfiguration : IService
{
    const float IconSize = 100;

    /// <summary>The shipped table says "Multiplier" where configurations only say "m".</summary>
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
                    $"Reading {type} of powers.json"
                );
        if (
            FeatureManager.Configuration.CharacterPowers.Config.PowersConfigJson
            is not ("" or "{}")
                and var document
        )
            InitializeFromJson(document);
    }

    /// <summary>The numbers of this level, or of the last one before it; nothing where the power has none.</summary>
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

    /// <summary>Nothing where the power is not known.</summary>
    public Picture? GetIcon(PowerType type) =>
        _rows.GetValueOrDefault(type) is { } row
            ? Picture.GetOrMake($"Power {type}", IconSize, IconSize, drawing =>
            {
                foreach (var part in row.Icon)
                    drawing.Fill(
                        Shape.Parse(part[(part.IndexOf(' ') + 1)..]),
                        part[..part.IndexOf(' ')]
                    );
            })
            : null;

    /// <summary>Replaces the levels of all powers; those that the document does not name have none then.</summary>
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
            Log.Error($"The powers of the configuration cannot be read: {fault.Message}");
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
