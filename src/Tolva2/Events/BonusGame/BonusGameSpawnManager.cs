using Tolva2.Match;

namespace Tolva2.Events;

/// <summary>
/// Lays the prizes of a bonus round: at first all around the player, then always some way ahead, where nobody looks yet.
/// </summary>
public sealed class BonusGameSpawnManager : Component
{
    const float SecondsAround = 1;

    /// <summary>Few enough that a full arena costs nothing.</summary>
    const int TriesPerSecond = 60;

    /// <summary>Nothing appears right below the player.</summary>
    const float EmptyAround = 5;
    const float DistanceAhead = 20;
    const float SizeAhead = 50;
    const float FromCoast = 4;

    /// <summary>Of what is seen; so far beyond it things may appear.</summary>
    const float OutOfSight = 0.1f;

    /// <summary>Chances may be less than one.</summary>
    const int Hundredths = 100;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<ZoneManager> _players = new();
    readonly CachedService<MainCameraController> _camera = new();
    readonly List<Vector2> _usedPositions = [];
    readonly List<Spawnable> _spawnedPrizes = [];
    readonly Dictionary<BonusGamePrizeType, int> _spawnedCount = [];

    BonusGameSpawnee[] _availableSpawnees = [];
    float _aroundUntil;
    float _tries;

    public event Action<BonusGameSpawnee>? OnBonusGamePrizeCollected;

    static float MinDistance =>
        FeatureManager.Configuration.BonusGame.Config.BonusGamePickupsMinDistance;

    public void OnBonusGameStart()
    {
        OnBonusGameEnd();
        _availableSpawnees = BonusGameSpawnee.ForRound();
        _aroundUntil = Clock.UnscaledTime + SecondsAround;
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
        if (_availableSpawnees is [] || _players.TryGet()?.MainPlayer is not { } player)
            return;
        for (_tries += Clock.UnscaledDelta * TriesPerSecond; _tries > 0.5f; _tries--)
            TryToSpawn(player);
    }

    void TryToSpawn(Player player)
    {
        var seen = _camera.Get().Camera.GetVisibleBounds();
        var place =
            Clock.UnscaledTime < _aroundUntil
                ? FindPlace(seen, excluded: Bounds.Around(player.Position.XY(), EmptyAround / 2))
                : FindPlaceAhead(player, seen);
        if (place == Vector2.Zero || !IsFarFromOthers(place))
            return;
        _usedPositions.Add(place);
        Spawn(Draw(), place);
    }

    Vector2 FindPlaceAhead(Player player, Bounds seen)
    {
        var direction = new Vector2(Input.GetAxis("Horizontal"), Input.GetAxis("Vertical"));
        // A wide window sees farther to the sides.
        var reach = Math.Max(DistanceAhead, seen.Size.X / 2 * Math.Abs(direction.X));
        var centre = player.Position.XY() + direction.NormalizedOrZero() * reach;
        var place = FindPlace(Bounds.Around(centre, SizeAhead / 2), excluded: default);
        return seen.Grown(seen.Size.Y * OutOfSight).Contains(place) ? Vector2.Zero : place;
    }

    Vector2 FindPlace(Bounds around, Bounds excluded) =>
        _playground.Get().GetAvailablePositionAroundTarget(around, excluded, FromCoast);

    bool IsFarFromOthers(Vector2 place)
    {
        foreach (var other in _usedPositions)
            if (Vector2.Distance(other, place) <= MinDistance)
                return false;
        return true;
    }

    BonusGameSpawnee Draw()
    {
        var kinds = Array.FindAll(_availableSpawnees, kind => kind.CanSpawn(CountOf(kind.Type)));
        return Dice.Game.PickWeighted(kinds, kind => (int)(kind.SpawnChance * Hundredths))
            ?? _availableSpawnees[0];
    }

    int CountOf(BonusGamePrizeType type) => _spawnedCount.GetValueOrDefault(type);

    void Spawn(BonusGameSpawnee kind, Vector2 place)
    {
        var prize = kind.Template.Instantiate<Spawnable>();
        prize.Collected += taken =>
        {
            _spawnedPrizes.Remove(taken);
            Safely.Raise(OnBonusGamePrizeCollected, kind);
        };
        prize.OnSpawn(place);
        _spawnedPrizes.Add(prize);
        _spawnedCount[kind.Type] = CountOf(kind.Type) + 1;
    }
}
