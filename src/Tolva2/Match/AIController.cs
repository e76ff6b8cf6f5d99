namespace Tolva2.Match;

public enum ChooseDestinationReasons
{
    Default = 0,
    OnZoneEnter = 1,
}

/// <summary>
/// Steers a bot: out of its land, about, and back with a loop. It hunts the player's trail where it sees it, and looks for
/// another way when its own trail lies ahead.
/// </summary>
public class AIController : Component
{
    const float WaypointDistance = 5;
    const float StuckCheckInterval = 1;
    const float ForwardSeeDistance = 10;
    const float ObstacleRadius = 1;
    const float OwnTrailAhead = 0.1f;
    const float LandlessWander = 5;
    const int OutsideTries = 6;

    /// <summary>The root of the share, in percent, up to which a bot stays near its land.</summary>
    const float OrdinaryReach = 2;

    static readonly List<Collider> Seen = [];

    readonly CachedService<PlaygroundView> _playground = new();
    readonly List<Vector2> _waypoints = [];
    readonly List<Vector2> _path = [];

    Player _player = null!;
    BotMood _mood = BotMood.Draw();
    Vector2 _pointToReach;
    Vector2 _lastPointToReach;
    float _sinceCheck;
    bool _isHunting;

    public Vector3 GetCurrentDestination() => _pointToReach.WithZ(0);

    public void ChooseDestinations(ChooseDestinationReasons reason)
    {
        _waypoints.Clear();
        _path.Clear();
        _isHunting = false;
        _mood = BotMood.Draw();
        _waypoints.Add(ChooseRandomZoneDest());
        for (var i = 0; i < _mood.Stops; i++)
            _waypoints.Add(ChooseRandomWorldDest(_waypoints[^1]));
        _waypoints.Add(ChooseRandomZoneDest());
        for (var i = 0; i < _waypoints.Count; i++)
            _waypoints[i] = Reachable(_waypoints[i]);
    }

    protected override void OnStart()
    {
        _player = Get<Player>()!;
        Drive(_player.IsAI);
    }

    /// <summary>Takes the character over, or gives it back to who plays.</summary>
    public void Drive(bool isDriving)
    {
        Enabled = isDriving;
        _player.Driver = isDriving ? this : null;
    }

    protected override void OnUpdate()
    {
        if (_player.IsHeld || _player.IsDead)
            return;
        if (_waypoints.Count == 0)
            ChooseDestinations(ChooseDestinationReasons.Default);
        CheckStuck();
        LookAhead();
        FollowPath();
    }

    void CheckStuck()
    {
        _sinceCheck += Clock.Delta;
        if (_sinceCheck < StuckCheckInterval)
            return;
        if (_lastPointToReach == _pointToReach)
            ChooseDestinations(ChooseDestinationReasons.Default);
        _lastPointToReach = _pointToReach;
        _sinceCheck = 0;
    }

    void LookAhead()
    {
        if (_isHunting)
            return;
        var place = Position.XY();
        var ahead = Object.Up.XY();
        Contacts.OverlapCircle(
            place + ahead * ForwardSeeDistance,
            ForwardSeeDistance,
            Seen,
            MatchLayers.Trails
        );
        if (Seen.Count == 0 || Seen[0].Get<TrailCollider>() is not { } trail)
            return;
        var nearest = Seen[0].ClosestPoint(place);
        if (trail.OwnerID == _player.OwnerID)
        {
            if (_mood.MindsItself && IsAhead(nearest - place, ahead))
                ChooseDestinations(ChooseDestinationReasons.Default);
        }
        else if (IsPrey(trail.OwnerID))
        {
            _waypoints[0] = nearest;
            FindPath();
            _isHunting = true;
        }
    }

    bool IsPrey(int owner) =>
        _mood.Prey == BotPrey.Everyone
        || (_mood.Prey == BotPrey.Player && owner == Player.LocalPlayerID);

    static bool IsAhead(Vector2 way, Vector2 ahead) =>
        way.Length() < ForwardSeeDistance
        && Vector2.Dot(way.NormalizedOrZero(), ahead) > OwnTrailAhead;

    void FollowPath()
    {
        if (_path.Count == 0)
            FindPath();
        if (_path.Count == 0)
            _pointToReach = _waypoints[0];
        else
        {
            _pointToReach = _path[0];
            if (IsWaypointMet(_path[0]))
                _path.RemoveAt(0);
        }
        if (!IsWaypointMet(_waypoints[0]))
            return;
        _waypoints.RemoveAt(0);
        _path.Clear();
        _isHunting = false;
    }

    /// <summary>Around the trails, or over them where they close every way.</summary>
    void FindPath()
    {
        if (_playground.Get().Grid is not { } grid)
            return;
        if (!grid.TryFindPath(Position.XY(), _waypoints[0], _path))
            grid.TryFindPath(Position.XY(), _waypoints[0], _path, overObstacles: true);
    }

    bool IsWaypointMet(Vector2 point) =>
        Vector2.DistanceSquared(point, Position.XY()) <= WaypointDistance * WaypointDistance;

    Vector2 Reachable(Vector2 waypoint)
    {
        var isBlocked =
            !_playground.Get().IsPositionInside(waypoint)
            || Contacts.FirstAt(waypoint, ObstacleRadius, ContactLayers.Mask(MatchLayers.Obstacle))
                is not null;
        return isBlocked ? _playground.Get().Grid?.NearestWalkable(waypoint) ?? waypoint : waypoint;
    }

    Vector2 ChooseRandomZoneDest()
    {
        if (_player.PlayerZone is { ZonePoints: { Length: > 0 } points })
            return Dice.Game.Pick(points);
        return Position.XY() + new Vector2(Signed(0, LandlessWander), Signed(0, LandlessWander));
    }

    /// <summary>A place outside; who has much land goes farther for more, and at last for what is left.</summary>
    Vector2 ChooseRandomWorldDest(Vector2 origin)
    {
        var reach = _mood.Wander * Math.Max(1, MathF.Sqrt(_player.ZonePercent) / OrdinaryReach);
        var nearby = origin + WanderBy(reach);
        var place = nearby;
        for (var i = 0; i < OutsideTries && !IsOutside(place); i++)
            place = origin + WanderBy(reach);
        for (var i = 0; i < OutsideTries && !IsOutside(place); i++)
            place = _playground.Get().GetAvailablePosition(radius: 0);
        return IsOutside(place) ? place : nearby;
    }

    static Vector2 WanderBy(Vector2 reach) =>
        new(Signed(reach.X, reach.Y), Signed(reach.X, reach.Y));

    bool IsOutside(Vector2 place) =>
        _player.PlayerZone?.IsPointInside(place) != true
        && _playground.Get().IsPositionInside(place);

    static float Signed(float from, float to) =>
        Dice.Game.Between(from, to) * (Dice.Game.Chance(0.5f) ? 1 : -1);
}
