namespace Tolva2.World;

/// <summary>Snapshots: copies of all stored values, from which the state of the world can be restored later.</summary>
public sealed partial class WorldDataModel
{
    static readonly Dictionary<string, SnapshotEntry> Snapshot = new()
    {
        [HasUserCompletedWorldKey] = MakeBoolEntry(
            w => w.IsInWorldCompletedMode,
            (w, on) => w.IsInWorldCompletedMode = on
        ),
        // In snapshots, this old key contains a percentage. In old saves, it contains a fraction from 0 to 1.
        [CurrentCountryProgressKey] = MakeIntEntry(
            w => w.CurrentCountryProgressInt,
            (w, n) => w.CurrentCountryProgressInt = n
        ),
        [CurrentCountryProgressIntKey] = MakeIntEntry(
            w => w.CurrentCountryProgressInt,
            (w, n) => w.CurrentCountryProgressInt = n
        ),
        [CurrentCountryCodeKey] = MakeTextEntry(
            w => w.CurrentCountryCode,
            (w, text) => w.CurrentCountryCode = text
        ),
        [CurrentMaxOpponentCountDeductionKey] = MakeIntEntry(
            w => w.CurrentMaxOpponentCountDeduction,
            (w, n) => w.CurrentMaxOpponentCountDeduction = n
        ),
        [GamesPlayedSinceLastSimulationStepKey] = MakeIntEntry(
            w => w.GamesPlayedSinceLastSimulationStep,
            (w, n) => w.GamesPlayedSinceLastSimulationStep = n
        ),
        [LastClaimDateKey] = MakeTimeEntry(
            w => w.LastClaimDate,
            (w, time) => w.LastClaimDate = time
        ),
        [QuestIndexKey] = MakeIntEntry(w => w.QuestIndex, (w, n) => w.QuestIndex = n),
        [IsGoldenShieldActiveKey] = MakeBoolEntry(
            w => w.IsGoldenShieldActive,
            (w, on) => w.IsGoldenShieldActive = on
        ),
        [GoldenShieldActivatedTimeKey] = MakeTimeEntry(
            w => w.GoldenShieldActivatedTime,
            (w, time) => w.GoldenShieldActivatedTime = time
        ),
        [AccurateRegionNameKey] = MakeTextEntry(
            w => w.AccurateRegionName,
            (w, text) => w.AccurateRegionName = text
        ),
        [WorldDominationProgressKey] = new(
            w => w.WorldDominationProgress,
            (w, value) => w.WorldDominationProgress = Convert.ToSingle(value)
        ),
        [LastFillingCountryCodeKey] = MakeTextEntry(
            w => w.LastFillingCountryCode,
            (w, text) => w.LastFillingCountryCode = text
        ),
        [CurrentCountryGamesStartedKey] = MakeIntEntry(
            w => w.CurrentCountryGamesStarted,
            (w, n) => w.CurrentCountryGamesStarted = n
        ),
        [CachedMilestonePrizePosition1Key] = MakeIntEntry(
            w => w.CachedMilestonePrizePosition1,
            (w, n) => w.CachedMilestonePrizePosition1 = n
        ),
        [CachedMilestonePrizePosition2Key] = MakeIntEntry(
            w => w.CachedMilestonePrizePosition2,
            (w, n) => w.CachedMilestonePrizePosition2 = n
        ),
        [TotalCountriesConqueredCountKey] = MakeIntEntry(
            w => w.TotalCountriesConqueredCount,
            (w, n) => w.TotalCountriesConqueredCount = n
        ),
        [OverrideFillingCountryActiveKey] = MakeBoolEntry(
            w => w.IsOverrideFillingCountryActive,
            (w, on) => w.IsOverrideFillingCountryActive = on
        ),
        [OverrideFillingCountryTargetKey] = MakeTextEntry(
            w => w.OverrideFillingCountryTarget,
            (w, text) => w.OverrideFillingCountryTarget = text
        ),
        [WorldCompletedCountKey] = MakeIntEntry(
            w => w.WorldCompletedCount,
            (w, n) => w.WorldCompletedCount = n
        ),
        [IsFixedOrderExhaustedKey] = MakeBoolEntry(
            w => w.IsFixedOrderExhausted,
            (w, on) => w.IsFixedOrderExhausted = on
        ),
        [FixedOrderCountryHashKey] = MakeTextEntry(
            w => w.FixedOrderCountryHash,
            (w, text) => w.FixedOrderCountryHash = text
        ),
        [WasFixedOrderStartedKey] = MakeBoolEntry(
            w => w.WasFixedOrderStarted,
            (w, on) => w.WasFixedOrderStarted = on
        ),
    };

    public Dictionary<string, object?> GetWorldState() =>
        Snapshot.ToDictionary(entry => entry.Key, entry => entry.Value.Read(this));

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
            if (!Snapshot.TryGetValue(name, out var entry))
                continue;
            if (value is null)
                DeleteKey(name);
            else
                entry.Write(this, value);
        }
    }

    static SnapshotEntry MakeBoolEntry(
        Func<WorldDataModel, bool> read,
        Action<WorldDataModel, bool> write
    ) => new(world => read(world), (world, value) => write(world, Convert.ToBoolean(value)));

    static SnapshotEntry MakeIntEntry(
        Func<WorldDataModel, int> read,
        Action<WorldDataModel, int> write
    ) => new(world => read(world), (world, value) => write(world, Convert.ToInt32(value)));

    static SnapshotEntry MakeTextEntry(
        Func<WorldDataModel, string?> read,
        Action<WorldDataModel, string> write
    ) => new(read, (world, value) => write(world, Convert.ToString(value)!));

    static SnapshotEntry MakeTimeEntry(
        Func<WorldDataModel, DateTimeOffset> read,
        Action<WorldDataModel, DateTimeOffset> write
    ) =>
        new(
            world => read(world).ToString("o"),
            (world, value) => write(world, DateTimeOffset.Parse($"{value}"))
        );

    sealed record SnapshotEntry(
        Func<WorldDataModel, object?> Read,
        Action<WorldDataModel, object?> Write
    );
}
