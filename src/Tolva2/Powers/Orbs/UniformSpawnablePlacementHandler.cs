using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>
/// Finds places for new orbs over several frames. It first picks free places at random, and then pushes them apart.
/// </summary>
/// <param name="isFirstFill">True for the first orbs of a match, which may lie closer to the coast and to land.</param>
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

    /// <summary>How much more strongly the player and existing orbs push a new place away than other new places do.</summary>
    const float ObstacleForce = 2;
    const float TooCloseToPush = 0.001f;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<GameplayZonesManager> _zones = new();
    readonly List<Vector2> _positions = new(count);
    readonly Vector2[] _forces = new Vector2[count];

    int _attempts;
    int _iterations;

    /// <summary>Places for all new orbs, or none if the arena has no space for all of them.</summary>
    public IReadOnlyList<Vector2> FoundPositions => _positions;

    static CharacterPowersConfig Config => FeatureManager.Configuration.CharacterPowers.Config;

    /// <summary>Continues the search for one frame. Returns false when the search is over.</summary>
    public bool ContinueSearch()
    {
        if (_positions.Count < count)
            return SearchFreePosition();
        if (count > 1 && _iterations++ < DistributionIterations)
        {
            PushPositionsApart();
            return true;
        }
        return false;
    }

    bool SearchFreePosition()
    {
        var isFound = _playground
            .Get()
            .TryGetAvailablePositionWithCheck(
                isFirstFill ? EdgeOffset / 2 : EdgeOffset,
                isFirstFill ? 0 : ZoneAreaOffset,
                out var place
            );
        if (
            isFound
            && (isFirstFill || IsOnFreeGround(place))
            && IsFarFromPlayerAndOrbs(place, ignoredPositionIndex: -1)
        )
        {
            _positions.Add(place);
            _attempts = 0;
        }
        else if (++_attempts >= MaxPlacementAttempts)
        {
            _positions.Clear();
            return false;
        }
        return true;
    }

    void PushPositionsApart()
    {
        for (var i = 0; i < count; i++)
            _forces[i] = CalculatePushForce(i);
        for (var i = 0; i < count; i++)
        {
            var place = _positions[i] + _forces[i].NormalizedOrZero() * DistributionStep;
            if (IsOnFreeGround(place) && IsFarFromPlayerAndOrbs(place, i))
                _positions[i] = place;
        }
    }

    Vector2 CalculatePushForce(int positionIndex)
    {
        var place = _positions[positionIndex];
        var force = GetPushForce(place, player.Position.XY()) * ObstacleForce;
        foreach (var orb in orbs)
            force += GetPushForce(place, orb.Position.XY()) * ObstacleForce;
        foreach (var other in _positions)
            force += GetPushForce(place, other);
        return force;
    }

    /// <summary>Returns the force away from another position. It weakens with the square of the distance.</summary>
    static Vector2 GetPushForce(Vector2 position, Vector2 from)
    {
        var way = position - from;
        var square = way.LengthSquared();
        return square > TooCloseToPush ? way.NormalizedOrZero() / square : Vector2.Zero;
    }

    bool IsOnFreeGround(Vector2 position) =>
        _playground.Get().IsPositionAvailable(position, EdgeOffset, 0, canBeOccupied: true)
        && (Config.OrbsSpawnInZones || !_zones.Get().IsPointInside(position));

    bool IsFarFromPlayerAndOrbs(Vector2 position, int ignoredPositionIndex)
    {
        if (Vector2.Distance(position, player.Position.XY()) < MinDistanceFromPlayer)
            return false;
        foreach (var orb in orbs)
            if (Vector2.Distance(position, orb.Position.XY()) < Config.MinPowerOrbDistance)
                return false;
        for (var i = 0; i < _positions.Count; i++)
            if (
                i != ignoredPositionIndex
                && Vector2.Distance(position, _positions[i]) < Config.MinPowerOrbDistance
            )
                return false;
        return true;
    }
}
