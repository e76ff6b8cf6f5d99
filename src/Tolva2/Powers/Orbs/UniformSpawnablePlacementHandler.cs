using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>Looks for places for new orbs, a little in each frame: first for any that are free, which then drift apart.</summary>
/// <param name="isFirstFill">Nobody has looked around yet, so the places may lie closer to the coast and to land.</param>
public sealed class UniformSpawnablePlacementHandler(
    PlayerBase player,
    List<PowerOrbSpawnable> orbs,
    int count,
    bool isFirstFill
)
{
    const float EdgeOffset = 3;
    const float ZoneAreaOffset = 3;
    const float MinDistanceFromPlayer = 13.5f;
    const int MaxPlacementAttempts = 100;
    const int DistributionIterations = 30;
    const float DistributionStep = 0.5f;

    /// <summary>What lies there already pushes so many times as hard.</summary>
    const float ObstacleForce = 2;
    const float TooCloseToPush = 0.001f;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<GameplayZonesManager> _zones = new();
    readonly List<Vector2> _places = new(count);
    readonly Vector2[] _forces = new Vector2[count];

    int _attempts;
    int _iterations;

    /// <summary>All of them, or none where the arena had no room for all.</summary>
    public IReadOnlyList<Vector2> Places => _places;

    static CharacterPowersConfig Config => FeatureManager.Configuration.CharacterPowers.Config;

    /// <summary>Whether there is more to do in the next frame.</summary>
    public bool Advance()
    {
        if (_places.Count < count)
            return TryPlace();
        if (count > 1 && _iterations++ < DistributionIterations)
        {
            Distribute();
            return true;
        }
        return false;
    }

    bool TryPlace()
    {
        var isFound = _playground
            .Get()
            .TryGetAvailablePositionWithCheck(
                isFirstFill ? EdgeOffset / 2 : EdgeOffset,
                isFirstFill ? 0 : ZoneAreaOffset,
                out var place
            );
        if (isFound && (isFirstFill || IsOnFreeGround(place)) && IsFarFromOthers(place, self: -1))
        {
            _places.Add(place);
            _attempts = 0;
        }
        else if (++_attempts >= MaxPlacementAttempts)
        {
            _places.Clear();
            return false;
        }
        return true;
    }

    void Distribute()
    {
        for (var i = 0; i < count; i++)
            _forces[i] = CalculateForce(i);
        for (var i = 0; i < count; i++)
        {
            var place = _places[i] + _forces[i].NormalizedOrZero() * DistributionStep;
            if (IsOnFreeGround(place) && IsFarFromOthers(place, i))
                _places[i] = place;
        }
    }

    Vector2 CalculateForce(int self)
    {
        var place = _places[self];
        var force = Push(place, player.Position.XY()) * ObstacleForce;
        foreach (var orb in orbs)
            force += Push(place, orb.Position.XY()) * ObstacleForce;
        foreach (var other in _places)
            force += Push(place, other);
        return force;
    }

    /// <summary>The weaker the farther away, by the square of the distance.</summary>
    static Vector2 Push(Vector2 place, Vector2 from)
    {
        var way = place - from;
        var square = way.LengthSquared();
        return square > TooCloseToPush ? way.NormalizedOrZero() / square : Vector2.Zero;
    }

    bool IsOnFreeGround(Vector2 place) =>
        _playground.Get().IsPositionAvailable(place, EdgeOffset, 0, canBeOccupied: true)
        && (Config.OrbsSpawnInZones || !_zones.Get().IsPointInside(place));

    bool IsFarFromOthers(Vector2 place, int self)
    {
        if (Vector2.Distance(place, player.Position.XY()) < MinDistanceFromPlayer)
            return false;
        foreach (var orb in orbs)
            if (Vector2.Distance(place, orb.Position.XY()) < Config.MinPowerOrbDistance)
                return false;
        for (var i = 0; i < _places.Count; i++)
            if (i != self && Vector2.Distance(place, _places[i]) < Config.MinPowerOrbDistance)
                return false;
        return true;
    }
}
