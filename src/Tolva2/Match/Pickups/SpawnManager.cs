using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Journey;
using Tolva2.Sdk;

namespace Tolva2.Match;

/// <summary>
/// Places pickups and buildings in the arena, off-screen and far from each other. Some move elsewhere after the player's land has
/// covered them.
/// </summary>
[UnusedInGame(nameof(Spawned), Reason = "only Stage uses it")]
public sealed class SpawnManager : Component, IService
{
    const float EdgeOffset = 10;
    const float ZoneOffset = 3;

    /// <summary>How far outside the screen a new object must be, in world units.</summary>
    const float OffScreenMargin = 5;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<ZoneManager> _players = new();
    readonly CachedService<MainCameraController> _camera = new();
    readonly List<Spawnee> _spawnees = [];
    readonly List<Spawnable> _spawnedObjects = [];
    readonly List<Spawnee> _spawnQueue = [];

    bool _hasLandChanged;
    string? _lastCountry;

    public event Action<Spawnable>? Spawned;

    /// <summary>
    /// Returns whether objects may lie at a position. Null allows every position. An object moves elsewhere if its position
    /// becomes forbidden.
    /// </summary>
    public Predicate<Vector2>? IsSpawnPositionAllowed { get; set; }

    public IReadOnlyList<Spawnable> SpawnedObjects => _spawnedObjects;

    static Feature<SpawnBalanceConfig> SpawnBalance => FeatureManager.Configuration.SpawnBalance;

    /// <summary>How many objects were taken in this match, for each kind with an <see cref="Spawnee.AnalyticsKey"/>.</summary>
    public IEnumerable<(string Name, int Count)> CollectedCountsForAnalytics =>
        from kind in _spawnees
        where kind.AnalyticsKey is not null
        select (kind.AnalyticsKey, kind.Collected);

    /// <summary>
    /// IDs of the objects that are still to be placed. The last one is placed first, unless <see cref="Spawnee.IsWanted"/> puts
    /// another one first.
    /// </summary>
    public IEnumerable<string> QueuedSpawneeIds => _spawnQueue.Select(kind => kind.Id);

    public void OnServiceInitialize()
    {
        _spawnees.AddRange(ArenaSpawnees.All);
        EventBus.GameStartedAllModes += OnGameStart;
        EventBus.GameFinishedAllModes += OnGameEnd;
        EventBus.PaintGained += OnPaintGained;
    }

    /// <summary>Adds a kind of object that appears from the next match on.</summary>
    public void RegisterSpawnee(Spawnee kind)
    {
        if (!_spawnees.Contains(kind))
            _spawnees.Add(kind);
    }

    /// <summary>Removes a kind of object, and all such objects from the arena. Returns null if the ID is unknown.</summary>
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

    /// <summary>Whether an object of this kind is in the arena now.</summary>
    public bool HasSpawned(string kindId)
    {
        foreach (var thing in _spawnedObjects)
            if (thing.Spawnee?.Id == kindId)
                return true;
        return false;
    }

    /// <summary>Removes all objects from the arena. New ones appear only in the next match.</summary>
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
        if (_players.Get().MainPlayer is null)
            return;
        if (_hasLandChanged)
            RespawnObjectsInPlayerLand();
        if (IsSpawnPositionAllowed is not null)
            RespawnObjectsAtForbiddenPositions(IsSpawnPositionAllowed);
        if (_spawnQueue.Count == 0)
            return;
        // Wanted objects come first, because a small country has room for only one or two objects.
        var wanted = _spawnQueue.FindLastIndex(static kind => kind.IsWanted());
        var next = wanted < 0 ? _spawnQueue.Count - 1 : wanted;
        var kind = _spawnQueue[next];
        if (
            !TryReusePositionFromLastMatch(kind, out var place) && !TryFindPosition(kind, out place)
        )
            return;
        _spawnQueue.RemoveAt(next);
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
        // The end of the queue is placed first: objects with a position from the last match, while it is still free.
        _spawnQueue.Sort(
            static (a, b) =>
                a.PositionFromLastMatch.HasValue.CompareTo(b.PositionFromLastMatch.HasValue)
        );
    }

    void OnGameEnd(GameMode gameMode) => RemoveSpawnedObjects();

    void ForgetPositionsOfOtherCountry()
    {
        var country = ServiceController
            .Get<WorldJourneyAdapter>()
            .CurrentPlayerPlayingCountry?.Code;
        if (country != _lastCountry)
            foreach (var kind in _spawnees)
                kind.PositionFromLastMatch = null;
        _lastCountry = country;
    }

    void OnPaintGained(CharacterModel? playerCharacter, float landPercentChange) =>
        _hasLandChanged = true;

    /// <summary>
    /// Reuses the position where an object of this kind was left in the last match, if it is free and off-screen. Only the
    /// first object of each kind in a match can get such a position.
    /// </summary>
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

    /// <summary>
    /// Tries one random position. The caller tries again in the next frame, so that a full arena costs little time. Only wanted
    /// objects may lie on somebody's land, because bots soon own all of a narrow country.
    /// </summary>
    bool TryFindPosition(Spawnee kind, out Vector2 position) =>
        _playground
            .Get()
            .TryGetAvailablePositionWithCheck(
                EdgeOffset,
                ZoneOffset,
                out position,
                canBeOccupied: kind.IsWanted()
            )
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

    bool IsOutOfSight(Vector2 position) => !_camera.Get().IsCircleInView(position, OffScreenMargin);

    internal void Spawn(Spawnee kind, Vector2 position)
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
        if (thing.Spawnee is not { } kind)
            return;
        kind.Collected++;
        // Bots may take a wanted object, so there must be another one.
        if ((kind.Respawnable || kind.IsWanted()) && _spawnees.Contains(kind))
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

    /// <summary>Moves objects away from the player's land, as soon as they are off-screen.</summary>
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
