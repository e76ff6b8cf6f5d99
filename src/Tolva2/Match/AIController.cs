namespace Tolva2.Match;

public enum ChooseDestinationReasons
{
    Default = 0,
    OnZoneEnter = 1,
}

/// <summary>Steers a bot: out of its land, about, and back with a loop.</summary>
public partial class AIController : Component
{
    const float WaypointDistance = 5;
    const float StuckCheckInterval = 1;
    const float ForwardSeeDistance = 10;
    const float ObstacleRadius = 1;
    const float OwnTrailAhead = 0.1f;
    const float LandlessWander = 5;
    const int OutsideTries = 6;
    const float LongWay = 15;

    /// <summary>How far a long way home leads aside, compared with its length.</summary>
    const float Bulge = 0.3f;

    /// <summary>So many nodes of its way a bot keeps an eye on.</summary>
    const int NodesInSight = 4;

    /// <summary>The root of the share, in percent, up to which a bot stays near its land.</summary>
    const float OrdinaryReach = 2;

    static readonly List<Collider> Seen = [];

    readonly CachedService<PlaygroundView> _playground = new();
    readonly List<Vector2> _waypoints = [];
    readonly List<Vector2> _path = [];
    readonly BotCharacter _character = BotCharacter.Draw();

    Player _player = null!;
    Vector2 _pointToReach;
    Vector2 _lastPointToReach;
    float _sinceCheck;
    bool _isHunting;
    bool _leadsOverTrails;

    public Vector3 GetCurrentDestination() => _pointToReach.WithZ(0);

    public void ChooseDestinations(ChooseDestinationReasons reason)
    {
        _waypoints.Clear();
        _path.Clear();
        _isHunting = false;
        _isVisiting = IsWantedAsCompany();
        if (_isVisiting)
            ChooseVisit();
        else
            _waypoints.Add(ChooseRandomZoneDest());
        while (_waypoints.Count <= _character.Stops)
            _waypoints.Add(ChooseRandomWorldDest(_waypoints[^1]));
        var home = _isVisiting ? _waypoints[0] : ChooseRandomZoneDest();
        if (Vector2.Distance(_waypoints[^1], home) > LongWay)
            _waypoints.Add(OtherWayTo(home));
        _waypoints.Add(home);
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
        if (_character.IsTimid)
            FleeFromOthers();
        LookAhead();
        FollowPath();
        SpareNewcomer();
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
        if (trail.Owner == _player)
        {
            if (_character.MindsItself && IsAhead(nearest - place, ahead))
                ChooseDestinations(ChooseDestinationReasons.Default);
        }
        else if (IsPrey(trail.Owner))
        {
            _waypoints[0] = nearest;
            FindPath();
            _isHunting = true;
        }
    }

    static bool IsAhead(Vector2 way, Vector2 ahead) =>
        way.Length() < ForwardSeeDistance
        && Vector2.Dot(way.NormalizedOrZero(), ahead) > OwnTrailAhead;

    void FollowPath()
    {
        if (_path.Count == 0 || IsPathBlocked())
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

    /// <summary>Somebody drew a trail across the way since it was found.</summary>
    bool IsPathBlocked()
    {
        if (_leadsOverTrails || _playground.Get().Grid is not { } grid)
            return false;
        for (var i = 0; i < Math.Min(NodesInSight, _path.Count); i++)
            if (!grid.IsWalkable(_path[i]))
                return true;
        return false;
    }

    /// <summary>Around the trails, or over them where they close every way.</summary>
    void FindPath()
    {
        if (_playground.Get().Grid is not { } grid)
            return;
        _leadsOverTrails = !grid.TryFindPath(Position.XY(), _waypoints[0], _path);
        if (_leadsOverTrails)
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
        var reach =
            _character.Wander * Math.Max(1, MathF.Sqrt(_player.ZonePercent) / OrdinaryReach);
        var nearby = origin + WanderBy(reach);
        var place = nearby;
        for (var i = 0; i < OutsideTries && !IsOutside(place); i++)
            place = origin + WanderBy(reach);
        for (var i = 0; i < OutsideTries && !IsOutside(place); i++)
            place = _playground.Get().GetAvailablePosition(radius: 0);
        return IsOutside(place) ? place : nearby;
    }

    /// <summary>Back beside the way out, or a long trip would win no more than a strip.</summary>
    Vector2 OtherWayTo(Vector2 home)
    {
        var wayOut = (_waypoints[0] + _waypoints[1]) / 2;
        var way = home - _waypoints[^1];
        var middle = home - way / 2;
        var aside = way.Turned(90) * Bulge;
        return Vector2.Dot(wayOut - middle, aside) > 0 ? middle - aside : middle + aside;
    }

    static Vector2 WanderBy(Vector2 reach) =>
        new(Signed(reach.X, reach.Y), Signed(reach.X, reach.Y));

    bool IsOutside(Vector2 place) =>
        _player.PlayerZone?.IsPointInside(place) != true
        && _playground.Get().IsPositionInside(place);

    static float Signed(float from, float to) =>
        Dice.Game.Between(from, to) * (Dice.Game.Chance(0.5f) ? 1 : -1);
}
