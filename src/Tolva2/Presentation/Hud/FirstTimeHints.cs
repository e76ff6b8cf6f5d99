using Tolva2.ArenaItems;
using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>
/// Chooses hints for what a player meets in a match for the first time: a prize that they can lose again, and objects in the
/// arena. Each hint is shown once.
/// </summary>
sealed class FirstTimeHints
{
    public const float HintSeconds = 6;

    const float SecondsBetweenSearches = 0.25f;
    const string PrizeHint = "Tip/Prizes";

    readonly CachedService<SpawnManager> _arenaObjects = new();
    readonly CachedService<GameplayMilestonesController> _prizes = new();
    readonly CachedService<MainCameraController> _camera = new();

    /// <summary>Hints that the player has seen, as far as this is known without a look at the saved progress.</summary>
    readonly HashSet<string> _seen = [];
    string? _hint;
    float _hintEndTime = float.NegativeInfinity;
    float _nextSearchTime;

    /// <summary>Translation key of the hint that is shown now, or null.</summary>
    public string? Current => Clock.Time < _hintEndTime ? _hint : null;

    /// <summary>Starts the next hint if there is something new to explain. Returns whether it has started one.</summary>
    public bool TryStartNext()
    {
        if (Clock.Time < Math.Max(_hintEndTime, _nextSearchTime))
            return false;
        _nextSearchTime = Clock.Time + SecondsBetweenSearches;
        if (FindUnseenHint() is not { } hint)
            return false;
        _hint = hint;
        _hintEndTime = Clock.Time + HintSeconds;
        _seen.Add(hint);
        TolvaStorage.SetInt(GetStorageKey(hint), 1);
        return true;
    }

    string? FindUnseenHint()
    {
        if (_prizes.TryGet() is { HasPrizeAtRisk: true } && !WasSeen(PrizeHint))
            return PrizeHint;
        if (_arenaObjects.TryGet() is not { } arena)
            return null;
        foreach (var thing in arena.SpawnedObjects)
            if (
                thing.IsAlive()
                && IsVisible(thing)
                && thing.FirstTimeHint is { } hint
                && !WasSeen(hint)
            )
                return hint;
        return null;
    }

    /// <summary>Whether the player can see the object, in the arena or on the minimap.</summary>
    bool IsVisible(Spawnable thing) =>
        thing.Spawnee?.MinimapIcon is not null
        || _camera.Get().IsCircleInView(thing.Position.XY(), radius: 0);

    bool WasSeen(string hint)
    {
        if (!_seen.Contains(hint) && TolvaStorage.HasKey(GetStorageKey(hint)))
            _seen.Add(hint);
        return _seen.Contains(hint);
    }

    static string GetStorageKey(string hint) => $"MatchHint.{hint}";
}
