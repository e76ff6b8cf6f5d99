using System.Reflection;

namespace Tolva2.World;

/// <summary>Snapshots: copies of all stored values, from which the state of the world can be restored later.</summary>
public sealed partial class WorldDataModel
{
    /// <summary>The names of values in snapshots, and their properties.</summary>
    static readonly Dictionary<string, string> Snapshot = new()
    {
        [HasUserCompletedWorldKey] = nameof(IsInWorldCompletedMode),
        // In snapshots, this old key contains a percentage. In old saves, it contains a fraction from 0 to 1.
        [CurrentCountryProgressKey] = nameof(CurrentCountryProgressInt),
        [CurrentCountryProgressIntKey] = nameof(CurrentCountryProgressInt),
        [CurrentCountryCodeKey] = nameof(CurrentCountryCode),
        [CurrentMaxOpponentCountDeductionKey] = nameof(CurrentMaxOpponentCountDeduction),
        [GamesPlayedSinceLastSimulationStepKey] = nameof(GamesPlayedSinceLastSimulationStep),
        [LastClaimDateKey] = nameof(LastClaimDate),
        [QuestIndexKey] = nameof(QuestIndex),
        [IsGoldenShieldActiveKey] = nameof(IsGoldenShieldActive),
        [GoldenShieldActivatedTimeKey] = nameof(GoldenShieldActivatedTime),
        [AccurateRegionNameKey] = nameof(AccurateRegionName),
        [WorldDominationProgressKey] = nameof(WorldDominationProgress),
        [LastFillingCountryCodeKey] = nameof(LastFillingCountryCode),
        [CurrentCountryGamesStartedKey] = nameof(CurrentCountryGamesStarted),
        [CachedMilestonePrizePosition1Key] = nameof(CachedMilestonePrizePosition1),
        [CachedMilestonePrizePosition2Key] = nameof(CachedMilestonePrizePosition2),
        [TotalCountriesConqueredCountKey] = nameof(TotalCountriesConqueredCount),
        [OverrideFillingCountryActiveKey] = nameof(IsOverrideFillingCountryActive),
        [OverrideFillingCountryTargetKey] = nameof(OverrideFillingCountryTarget),
        [WorldCompletedCountKey] = nameof(WorldCompletedCount),
        [IsFixedOrderExhaustedKey] = nameof(IsFixedOrderExhausted),
        [FixedOrderCountryHashKey] = nameof(FixedOrderCountryHash),
        [WasFixedOrderStartedKey] = nameof(WasFixedOrderStarted),
    };

    public Dictionary<string, object?> GetWorldState() =>
        Snapshot.Keys.ToDictionary(name => name, ReadValue);

    /// <summary>Deletes all stored values that are part of a snapshot.</summary>
    public void ClearPersistence()
    {
        foreach (var key in Snapshot.Keys)
            DeleteKey(key);
    }

    /// <summary>Restores a snapshot. Ignores unknown names, and deletes values that are null in the snapshot.</summary>
    /// <exception cref="FormatException">A value has the wrong type. The values before it have already been restored.</exception>
    public void ApplyWorldState(string json)
    {
        foreach (var (name, value) in Json.Parse<Dictionary<string, object?>>(json) ?? [])
        {
            if (!Snapshot.ContainsKey(name))
                continue;
            if (value is null)
                DeleteKey(name);
            else
                WriteValue(name, value);
        }
    }

    object? ReadValue(string name) =>
        GetProperty(name).GetValue(this) switch
        {
            DateTimeOffset time => time.ToString("o"),
            var value => value,
        };

    void WriteValue(string name, object value)
    {
        var property = GetProperty(name);
        property.SetValue(
            this,
            property.PropertyType == typeof(DateTimeOffset)
                ? DateTimeOffset.Parse($"{value}")
                : Convert.ChangeType(value, property.PropertyType)
        );
    }

    static PropertyInfo GetProperty(string name) =>
        typeof(WorldDataModel).GetProperty(Snapshot[name])!;
}
