using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Journey;
using Tolva2.Sdk;

namespace Tolva2.Match;

/// <summary>
/// Lays things out in the arena, one after the other, where nobody looks and far from each other. What the land of the player
/// has swallowed comes back somewhere else once it is out of sight.
/// </summary>
[UnusedInGame(nameof(Spawned), Reason = "trials watch the arena")]
public sealed class SpawnManager : Component, IService
{
    const float EdgeOffset = 10;
    const float ZoneOffset = 3;

    /// <summary>Beyond the edges of the window, in arena units.</summary>
    const float OffScreenMargin = 5;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<ZoneManager> _players = new();
    readonly CachedService<MainCameraController> _camera = new();
    readonly List<Spawnee> _spawnees = [];
    readonly List<Spawnable> _spawnedObjects = [];
    readonly List<Spawnee> _spawnQueue = [];

    bool _hasLandChanged;
    string? _lastCountry;

    /// <summary>Something new lies in the arena.</summary>
    public event Action<Spawnable>? Spawned;

    /// <summary>Where things can lie, if not everywhere. They leave a place that is no longer one.</summary>
    public Predicate<Vector2>? IsSpawnPositionAllowed { get; set; }

    /// <summary>What lies in the arena now.</summary>
    public IReadOnlyList<Spawnable> SpawnedObjects => _spawnedObjects;

    static Feature<SpawnBalanceConfig> SpawnBalance => FeatureManager.Configuration.SpawnBalance;

    /// <summary>What the player has collected in this match, where somebody counts it.</summary>
    public IEnumerable<(string Name, int Count)> CollectedCountsForAnalytics =>
        from kind in _spawnees
        where kind.AnalyticsKey is not null
        select (kind.AnalyticsKey, kind.Collected);

    /// <summary>What comes next, the first of it last.</summary>
    public IEnumerable<string> QueuedSpawneeIds => _spawnQueue.Select(kind => kind.Id);

    public void OnServiceInitialize()
    {
        _spawnees.AddRange(ArenaSpawnees.All);
        EventBus.GameStartedAllModes += OnGameStart;
        EventBus.GameFinishedAllModes += OnGameEnd;
        EventBus.PaintGained += OnPaintGained;
    }

    /// <summary>From the next match on there are things of this kind too.</summary>
    public void RegisterSpawnee(Spawnee kind)
    {
        if (!_spawnees.Contains(kind))
            _spawnees.Add(kind);
    }

    /// <summary>Takes a kind out of the game, with all that lies in the arena.</summary>
    public Spawnee? UnregisterSpawnee(string id)
    {
        if (_spawnees.Find(kind => kind.Id == id) is not { } kind)
            return null;
        _spawnees.Remove(kind);
        _spawnQueue.RemoveAll(queued => queued == kind);
        foreach (var thing in _spawnedObjects.FindAll(thing => thing.Spawnee == kind))
            Remove(thing);
        return kind;
    }

    /// <summary>Nothing lies in the arena any more, and nothing comes before the next match.</summary>
    public void RemoveSpawnedObjects()
    {
        foreach (var kind in _spawnees)
            kind.PositionFromLastMatch = null;
        foreach (var thing in _spawnedObjects.ToArray())
        {
            if (thing.IsAlive() && thing.Spawnee is { KeepLastGameSpawnPosition: true } kind)
                kind.PositionFromLastMatch = thing.Position.XY();
            Remove(thing);
        }
        _spawnQueue.Clear();
    }

    protected override void OnUpdate()
    {
        if (_players.TryGet()?.MainPlayer is null)
            return;
        if (_hasLandChanged)
            RespawnObjectsInPlayerLand();
        if (IsSpawnPositionAllowed is not null)
            RespawnObjectsAtForbiddenPositions(IsSpawnPositionAllowed);
        if (_spawnQueue.Count == 0)
            return;
        var kind = _spawnQueue[^1];
        if (!TryReusePositionFromLastMatch(kind, out var place) && !TryFindFreePosition(out place))
            return;
        _spawnQueue.RemoveAt(_spawnQueue.Count - 1);
        Spawn(kind, place);
    }

    protected override void OnDestroyed()
    {
        EventBus.GameStartedAllModes -= OnGameStart;
        EventBus.GameFinishedAllModes -= OnGameEnd;
        EventBus.PaintGained -= OnPaintGained;
    }

    void OnGameStart(GameMode gameMode)
    {
        if (gameMode == GameMode.TeamBattle || !SpawnBalance.IsEnabled)
            return;
        ForgetPositionsOfOtherCountry();
        foreach (var kind in _spawnees)
            kind.Collected = 0;
        foreach (var kind in _spawnees)
            if (AnalyticsHelper.GetGameCount() >= kind.FirstTimeAppearance && kind.IsUnlocked())
                _spawnQueue.AddRange(Enumerable.Repeat(kind, kind.TakeCount()));
        Dice.Game.Shuffle(_spawnQueue);
        // The last ones come first, before others can lie where they lay.
        _spawnQueue.Sort(
            static (a, b) =>
                a.PositionFromLastMatch.HasValue.CompareTo(b.PositionFromLastMatch.HasValue)
        );
    }

    void OnGameEnd(GameMode gameMode) => RemoveSpawnedObjects();

    void ForgetPositionsOfOtherCountry()
    {
        var country = ServiceController
            .TryGet<WorldJourneyAdapter>()
            ?.CurrentPlayerPlayingCountry?.Code;
        if (country != _lastCountry)
            foreach (var kind in _spawnees)
                kind.PositionFromLastMatch = null;
        _lastCountry = country;
    }

    void OnPaintGained(CharacterModel? playerCharacter, float landPercentChange) =>
        _hasLandChanged = true;

    /// <summary>The place is asked once; where it is taken, the thing goes somewhere else.</summary>
    bool TryReusePositionFromLastMatch(Spawnee kind, out Vector2 position)
    {
        position = kind.PositionFromLastMatch ?? default;
        if (kind.PositionFromLastMatch is null)
            return false;
        kind.PositionFromLastMatch = null;
        return _playground.Get().IsPositionAvailable(position, 0, 0, canBeOccupied: false)
            && IsFarFromOtherObjects(position)
            && IsOutOfSight(position);
    }

    /// <summary>One try in each frame, so that a full arena costs nothing.</summary>
    bool TryFindFreePosition(out Vector2 position) =>
        _playground.Get().TryGetAvailablePositionWithCheck(EdgeOffset, ZoneOffset, out position)
        && IsSpawnPositionAllowed?.Invoke(position) != false
        && IsFarFromOtherObjects(position)
        && IsOutOfSight(position);

    bool IsFarFromOtherObjects(Vector2 position)
    {
        foreach (var thing in _spawnedObjects)
            if (
                Vector2.Distance(thing.Position.XY(), position)
                <= SpawnBalance.Config.MinimumDistance
            )
                return false;
        return true;
    }

    bool IsOutOfSight(Vector2 position) =>
        _camera.TryGet()?.IsCircleInView(position, OffScreenMargin) != true;

    void Spawn(Spawnee kind, Vector2 position)
    {
        var thing = kind.PickTemplate().Instantiate<Spawnable>();
        thing.Spawnee = kind;
        thing.Collected += OnCollected;
        thing.OnSpawn(position);
        _spawnedObjects.Add(thing);
        Safely.Raise(Spawned, thing);
    }

    void Remove(Spawnable thing)
    {
        _spawnedObjects.Remove(thing);
        if (thing.IsAlive())
            thing.OnDespawn();
    }

    void OnCollected(Spawnable thing)
    {
        _spawnedObjects.Remove(thing);
        thing.Spawnee?.Collected += 1;
        if (thing.Spawnee is { Respawnable: true } kind && _spawnees.Contains(kind))
            _spawnQueue.Insert(Dice.Game.Next(_spawnQueue.Count + 1), kind);
    }

    void RespawnObjectsAtForbiddenPositions(Predicate<Vector2> isPositionAllowed)
    {
        for (var i = _spawnedObjects.Count - 1; i >= 0; i--)
        {
            var thing = _spawnedObjects[i];
            if (isPositionAllowed(thing.Position.XY()) || thing.Spawnee is not { } kind)
                continue;
            _spawnedObjects.RemoveAt(i);
            thing.ShrinkAndDespawn();
            _spawnQueue.Add(kind);
        }
    }

    /// <summary>Looks again as long as one of them is in sight.</summary>
    void RespawnObjectsInPlayerLand()
    {
        _hasLandChanged = false;
        if (_players.Get().MainPlayer?.PlayerZone.AliveOrNull() is not { } land)
            return;
        for (var i = _spawnedObjects.Count - 1; i >= 0; i--)
        {
            var thing = _spawnedObjects[i];
            var place = thing.Position.XY();
            if (
                thing.Spawnee is not { RepositionIfInZone: true } kind
                || !land.IsPointInside(place)
            )
                continue;
            if (!IsOutOfSight(place))
            {
                _hasLandChanged = true;
                continue;
            }
            Remove(thing);
            _spawnQueue.Add(kind);
        }
    }
}
