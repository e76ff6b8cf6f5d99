namespace Tolva2.World;

/// <summary>Snapshots: copies of all stored values, from which the state of the world can be restored later.</summary>
public sealed partial class WorldDataModel
{
    static readonly Dictionary<string, SnapshotEntry> Snapshot = new()
    {
        [HasUserCompletedWorldKey] = Bool(
            w => w.IsInWorldCompletedMode,
            (w, on) => w.IsInWorldCompletedMode = on
        ),
        // In snapshots, this old key contains a percentage. In old saves, it contains a fraction from 0 to 1.
        [CurrentCountryProgressKey] = Int(
            w => w.CurrentCountryProgressInt,
            (w, n) => w.CurrentCountryProgressInt = n
        ),
        [CurrentCountryProgressIntKey] = Int(
            w => w.CurrentCountryProgressInt,
            (w, n) => w.CurrentCountryProgressInt = n
        ),
        [CurrentCountryCodeKey] = Text(
            w => w.CurrentCountryCode,
            (w, text) => w.CurrentCountryCode = text
        ),
        [CurrentMaxOpponentCountDeductionKey] = Int(
            w => w.CurrentMaxOpponentCountDeduction,
            (w, n) => w.CurrentMaxOpponentCountDeduction = n
        ),
        [GamesPlayedSinceLastSimulationStepKey] = Int(
            w => w.GamesPlayedSinceLastSimulationStep,
            (w, n) => w.GamesPlayedSinceLastSimulationStep = n
        ),
        [LastClaimDateKey] = Time(w => w.LastClaimDate, (w, time) => w.LastClaimDate = time),
        [QuestIndexKey] = Int(w => w.QuestIndex, (w, n) => w.QuestIndex = n),
        [IsGoldenShieldActiveKey] = Bool(
            w => w.IsGoldenShieldActive,
            (w, on) => w.IsGoldenShieldActive = on
        ),
        [GoldenShieldActivatedTimeKey] = Time(
            w => w.GoldenShieldActivatedTime,
            (w, time) => w.GoldenShieldActivatedTime = time
        ),
        [AccurateRegionNameKey] = Text(
            w => w.AccurateRegionName,
            (w, text) => w.AccurateRegionName = text
        ),
        [WorldDominationProgressKey] = new(
            w => w.WorldDominationProgress,
            (w, value) => w.WorldDominationProgress = Convert.ToSingle(value)
        ),
        [LastFillingCountryCodeKey] = Text(
            w => w.LastFillingCountryCode,
            (w, text) => w.LastFillingCountryCode = text
        ),
        [CurrentCountryGamesStartedKey] = Int(
            w => w.CurrentCountryGamesStarted,
            (w, n) => w.CurrentCountryGamesStarted = n
        ),
        [CachedMilestonePrizePosition1Key] = Int(
            w => w.CachedMilestonePrizePosition1,
            (w, n) => w.CachedMilestonePrizePosition1 = n
        ),
        [CachedMilestonePrizePosition2Key] = Int(
            w => w.CachedMilestonePrizePosition2,
            (w, n) => w.CachedMilestonePrizePosition2 = n
        ),
        [TotalCountriesConqueredCountKey] = Int(
            w => w.TotalCountriesConqueredCount,
            (w, n) => w.TotalCountriesConqueredCount = n
        ),
        [OverrideFillingCountryActiveKey] = Bool(
            w => w.IsOverrideFillingCountryActive,
            (w, on) => w.IsOverrideFillingCountryActive = on
        ),
        [OverrideFillingCountryTargetKey] = Text(
            w => w.OverrideFillingCountryTarget,
            (w, text) => w.OverrideFillingCountryTarget = text
        ),
        [WorldCompletedCountKey] = Int(
            w => w.WorldCompletedCount,
            (w, n) => w.WorldCompletedCount = n
        ),
        [IsFixedOrderExhaustedKey] = Bool(
            w => w.IsFixedOrderExhausted,
            (w, on) => w.IsFixedOrderExhausted = on
        ),
        [FixedOrderCountryHashKey] = Text(
            w => w.FixedOrderCountryHash,
            (w, text) => w.FixedOrderCountryHash = text
        ),
        [WasFixedOrderStartedKey] = Bool(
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

    static SnapshotEntry Bool(
        Func<WorldDataModel, bool> read,
        Action<WorldDataModel, bool> write
    ) => new(world => read(world), (world, value) => write(world, Convert.ToBoolean(value)));

    static SnapshotEntry Int(Func<WorldDataModel, int> read, Action<WorldDataModel, int> write) =>
        new(world => read(world), (world, value) => write(world, Convert.ToInt32(value)));

    static SnapshotEntry Text(
        Func<WorldDataModel, string?> read,
        Action<WorldDataModel, string> write
    ) => new(read, (world, value) => write(world, Convert.ToString(value)!));

    static SnapshotEntry Time(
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
