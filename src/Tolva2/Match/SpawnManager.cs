using Tolva2.ArenaItems;
using Tolva2.Boot;
using Tolva2.Characters;
using Tolva2.Sdk;

namespace Tolva2.Match;

/// <summary>
/// Lays things out in the arena, one after the other, where nobody looks and far from each other. What the land of the player
/// has swallowed comes back somewhere else once it is out of sight.
/// </summary>
public sealed class SpawnManager : Component, IService
{
    const float EdgeOffset = 10;
    const float ZoneOffset = 3;

    /// <summary>Beyond the edges of the picture, as a share of it.</summary>
    const float OutOfSight = 0.2f;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<ZoneManager> _players = new();
    readonly CachedService<MainCameraController> _camera = new();
    readonly List<Spawnee> _spawnees = [];
    readonly List<Spawnable> _spawnedObjects = [];
    readonly List<Spawnee> _spawnQueue = [];

    bool _hasLandChanged;

    /// <summary>What lies in the arena now.</summary>
    public IReadOnlyList<Spawnable> SpawnedObjects => _spawnedObjects;

    static Feature<SpawnBalanceConfig> Balance => FeatureManager.Configuration.SpawnBalance;

    public void OnServiceInitialize()
    {
        var pumps = FeatureManager.Configuration.ColorPumpBuilding;
        if (pumps.Config.IsEnabled)
            _spawnees.Add(
                new(
                    GameplayColorPumpItem.Template,
                    Balance.Config.PumpTowerPerGame,
                    pumps.Config.FirstTimeAppearance,
                    RepositionIfInZone: true
                )
            );
        EventBus.GameStartedAllModes += OnGameStart;
        EventBus.GameFinishedAllModes += OnGameEnd;
        EventBus.PaintGained += OnPaintGained;
    }

    protected override void OnUpdate()
    {
        if (_players.TryGet()?.MainPlayer is null)
            return;
        if (_hasLandChanged)
            ReplaceSwallowed();
        if (_spawnQueue.Count > 0 && TryFindPlace(out var place))
            Spawn(place);
    }

    protected override void OnDestroyed()
    {
        EventBus.GameStartedAllModes -= OnGameStart;
        EventBus.GameFinishedAllModes -= OnGameEnd;
        EventBus.PaintGained -= OnPaintGained;
    }

    void OnGameStart(GameMode gameMode)
    {
        if (gameMode != GameMode.Default || !Balance.IsEnabled)
            return;
        foreach (var kind in _spawnees)
            if (AnalyticsHelper.GetGameCount() >= kind.FirstTimeAppearance)
                _spawnQueue.AddRange(Enumerable.Repeat(kind, kind.TakeCount()));
        Dice.Game.Shuffle(_spawnQueue);
    }

    void OnGameEnd(GameMode gameMode)
    {
        foreach (var thing in _spawnedObjects)
            if (thing.IsAlive())
                thing.Object.Destroy();
        _spawnedObjects.Clear();
        _spawnQueue.Clear();
    }

    void OnPaintGained(CharacterModel? character, float change) => _hasLandChanged = true;

    /// <summary>One try in each frame, so that a full arena costs nothing.</summary>
    bool TryFindPlace(out Vector2 place) =>
        _playground.Get().TryGetAvailablePositionWithCheck(EdgeOffset, ZoneOffset, out place)
        && IsFarFromOthers(place)
        && IsOutOfSight(place);

    bool IsFarFromOthers(Vector2 place)
    {
        foreach (var thing in _spawnedObjects)
            if (Vector2.Distance(thing.Position.XY(), place) <= Balance.Config.MinimumDistance)
                return false;
        return true;
    }

    bool IsOutOfSight(Vector2 place)
    {
        if (_camera.TryGet()?.Camera is not { } camera)
            return true;
        var (x, y) = (camera.ToViewport(place.WithZ(0)).X, camera.ToViewport(place.WithZ(0)).Y);
        return x < -OutOfSight || x > 1 + OutOfSight || y < -OutOfSight || y > 1 + OutOfSight;
    }

    void Spawn(Vector2 place)
    {
        var kind = _spawnQueue[^1];
        _spawnQueue.RemoveAt(_spawnQueue.Count - 1);
        var thing = kind.Template.Instantiate<Spawnable>();
        thing.Position = place.WithZ(0);
        thing.Kind = kind;
        thing.Collected += OnCollected;
        _spawnedObjects.Add(thing);
    }

    void OnCollected(Spawnable thing) => _spawnedObjects.Remove(thing);

    /// <summary>Looks again as long as one of them is in sight.</summary>
    void ReplaceSwallowed()
    {
        _hasLandChanged = false;
        if (_players.Get().MainPlayer?.PlayerZone.OrNull() is not { } land)
            return;
        for (var i = _spawnedObjects.Count - 1; i >= 0; i--)
        {
            var thing = _spawnedObjects[i];
            var place = thing.Position.XY();
            if (thing.Kind is not { RepositionIfInZone: true } kind || !land.IsPointInside(place))
                continue;
            if (!IsOutOfSight(place))
            {
                _hasLandChanged = true;
                continue;
            }
            _spawnedObjects.RemoveAt(i);
            thing.Object.Destroy();
            _spawnQueue.Add(kind);
        }
    }
}
