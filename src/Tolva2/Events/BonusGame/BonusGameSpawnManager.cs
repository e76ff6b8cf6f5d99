using Tolva2.Match;

namespace Tolva2.Events;

/// <summary>
/// Puts the prizes of the bonus game into the arena: during the first second all around the player, then off-screen in the
/// direction in which the player runs.
/// </summary>
public sealed class BonusGameSpawnManager : Component
{
    const float SpawnAroundPlayerSeconds = 1;

    /// <summary>How often per second the manager tries to place a prize. More would cost time when the arena is full.</summary>
    const int SpawnTriesPerSecond = 60;

    /// <summary>Width of the square around the player in which no prize appears, in world units.</summary>
    const float EmptySquareSize = 5;
    const float DistanceAhead = 20;
    const float SpawnAreaSize = 50;
    const float MinCoastDistance = 4;

    /// <summary>Smallest distance of new prizes from the edge of the screen, as a fraction of the visible height.</summary>
    const float OffScreenMarginFraction = 0.1f;

    /// <summary>Factor that turns spawn chances, which can have decimals, into whole numbers.</summary>
    const int ChanceToWeight = 100;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<ZoneManager> _players = new();
    readonly CachedService<MainCameraController> _camera = new();
    readonly List<Vector2> _usedPositions = [];
    readonly List<Spawnable> _spawnedPrizes = [];
    readonly Dictionary<BonusGamePrizeType, int> _spawnedCount = [];

    BonusGameSpawnee[] _availableSpawnees = [];
    float _spawnAroundPlayerUntil;
    float _pendingSpawnTries;

    public event Action<BonusGameSpawnee>? OnBonusGamePrizeCollected;

    static float MinSpacingBetweenPrizes =>
        FeatureManager.Configuration.BonusGame.Config.BonusGamePickupsMinDistance;

    public void OnBonusGameStart()
    {
        OnBonusGameEnd();
        _availableSpawnees = BonusGameSpawnee.GetSpawnablePrizes();
        _spawnAroundPlayerUntil = Clock.UnscaledTime + SpawnAroundPlayerSeconds;
    }

    public void OnBonusGameEnd()
    {
        foreach (var prize in _spawnedPrizes)
            if (prize.IsAlive())
                prize.OnDespawn();
        _spawnedPrizes.Clear();
        _usedPositions.Clear();
        _spawnedCount.Clear();
        _availableSpawnees = [];
    }

    protected override void OnUpdate()
    {
        if (_availableSpawnees is [] || _players.Get().MainPlayer is not { } player)
            return;
        for (
            _pendingSpawnTries += Clock.UnscaledDelta * SpawnTriesPerSecond;
            _pendingSpawnTries > 0.5f;
            _pendingSpawnTries--
        )
            TrySpawnPrize(player);
    }

    void TrySpawnPrize(Player player)
    {
        var seen = _camera.Get().Camera.GetVisibleBounds();
        var place =
            Clock.UnscaledTime < _spawnAroundPlayerUntil
                ? FindFreePosition(
                    seen,
                    excludedArea: Bounds.Around(player.Position.XY(), EmptySquareSize / 2)
                )
                : FindPositionAhead(player, seen);
        if (place == Vector2.Zero || !IsFarFromOtherPrizes(place))
            return;
        _usedPositions.Add(place);
        Spawn(Draw(), place);
    }

    Vector2 FindPositionAhead(Player player, Bounds visibleBounds)
    {
        var direction = new Vector2(Input.GetAxis("Horizontal"), Input.GetAxis("Vertical"));
        // The character keeps running after the player has released the keys.
        if (direction == Vector2.Zero)
            direction = player.Object.Up.XY();
        // In a wide window, the player sees farther to the sides, so prizes must appear farther away there.
        var reach = Math.Max(DistanceAhead, visibleBounds.Size.X / 2 * Math.Abs(direction.X));
        var centre = player.Position.XY() + direction.NormalizedOrZero() * reach;
        var place = FindFreePosition(
            Bounds.Around(centre, SpawnAreaSize / 2),
            excludedArea: default
        );
        return visibleBounds.Grown(visibleBounds.Size.Y * OffScreenMarginFraction).Contains(place)
            ? Vector2.Zero
            : place;
    }

    Vector2 FindFreePosition(Bounds area, Bounds excludedArea) =>
        _playground.Get().GetAvailablePositionAroundTarget(area, excludedArea, MinCoastDistance);

    bool IsFarFromOtherPrizes(Vector2 position)
    {
        foreach (var other in _usedPositions)
            if (Vector2.Distance(other, position) <= MinSpacingBetweenPrizes)
                return false;
        return true;
    }

    BonusGameSpawnee Draw()
    {
        var kinds = Array.FindAll(_availableSpawnees, kind =>
            kind.CanSpawn(GetSpawnedCount(kind.Type))
        );
        return Dice.Game.PickWeighted(kinds, kind => (int)(kind.SpawnChance * ChanceToWeight))
            ?? _availableSpawnees[0];
    }

    int GetSpawnedCount(BonusGamePrizeType type) => _spawnedCount.GetValueOrDefault(type);

    void Spawn(BonusGameSpawnee kind, Vector2 position)
    {
        var prize = kind.Template.Instantiate<Spawnable>();
        prize.Collected += taken =>
        {
            _spawnedPrizes.Remove(taken);
            Safely.Raise(OnBonusGamePrizeCollected, kind);
        };
        prize.OnSpawn(position);
        _spawnedPrizes.Add(prize);
        _spawnedCount[kind.Type] = GetSpawnedCount(kind.Type) + 1;
    }
}
