namespace Tolva2.Match;

public enum ChooseDestinationReasons
{
    Default = 0,
    OnZoneEnter = 1,
}

/// <summary>Steers a bot: out of its land, about, and back with a loop. Each mode may choose other ways.</summary>
public abstract class AIController : Component
{
    const float WaypointDistance = 5;
    const float StuckCheckInterval = 1;

    /// <summary>Who came no farther between two checks is caught in a nook of the coast.</summary>
    const float StuckDistance = 0.5f;
    const float MinDotForAhead = 0.1f;
    const float ShortWanderDistance = 5;
    const int OutsideTries = 6;
    const float LongReturnDistance = 15;

    /// <summary>How far a long way home leads aside, compared with its length.</summary>
    const float ReturnBulgeFraction = 0.3f;

    /// <summary>So many nodes of its way a bot keeps an eye on.</summary>
    const int CheckedPathNodes = 4;

    /// <summary>The root of the share, in percent, up to which a bot stays near its land.</summary>
    const float SqrtPercentAtNormalReach = 2;

    /// <summary>Nobody harms a player who has just come.</summary>
    const float GraceSeconds = 15;

    /// <summary>So near to a trail that must not be cut a bot turns away.</summary>
    const float SwerveDistance = 7;

    readonly CachedService<PlaygroundView> _playground = new();
    Vector2 _lastPointToReach;
    Vector2 _positionAtLastCheck;
    Vector2? _detour;
    float _secondsSinceStuckCheck;
    bool _isHunting;
    bool _pathCrossesTrails;

    protected PlayerBase Player { get; private set; } = null!;

    protected BotPersonality Character { get; } = BotPersonality.Draw();

    /// <summary>The places to which it goes one after the other.</summary>
    protected List<Vector2> Waypoints { get; } = [];

    /// <summary>The way to the first of them, around what is there.</summary>
    protected List<Vector2> WaypointsPath { get; } = [];

    /// <summary>Where it heads for at this moment.</summary>
    protected Vector2 PointToReach { get; set; }

    /// <summary>The player, as long as he is to be spared.</summary>
    PlayerBase? ProtectedNewcomer =>
        IGameModeController.Current?.MainPlayer is { } player
        && Clock.Time - player.SpawnTime < GraceSeconds
            ? player
            : null;

    /// <summary>It looks for trails in a circle of this radius, right before it.</summary>
    protected virtual float ForwardSeeDistance => 10;

    public Vector3 GetCurrentDestination() => PointToReach.WithZ(0);

    public virtual void ChooseDestinations(ChooseDestinationReasons reason)
    {
        Waypoints.Clear();
        WaypointsPath.Clear();
        _isHunting = false;
        AddLoopWaypoints();
        for (var i = 0; i < Waypoints.Count; i++)
            Waypoints[i] = ClampToArena(Waypoints[i]);
    }

    /// <summary>Out of its land, some stops outside, and home.</summary>
    protected virtual void AddLoopWaypoints()
    {
        AddLandExitWaypoints();
        while (Waypoints.Count <= Character.StopCount)
            Waypoints.Add(ChooseRandomWorldDest(Waypoints[^1]));
        var home = ChooseReturnPointOnLand();
        if (Vector2.Distance(Waypoints[^1], home) > LongReturnDistance)
            Waypoints.Add(GetWaypointBeforeHome(home));
        Waypoints.Add(home);
    }

    protected virtual void AddLandExitWaypoints() => Waypoints.Add(ChooseRandomZoneDest());

    /// <summary>Where it enters its land at the end.</summary>
    protected virtual Vector2 ChooseReturnPointOnLand() => ChooseRandomZoneDest();

    protected override void OnCreated() => Player = Get<PlayerBase>()!;

    protected override void OnStart() => SetSteeringEnabled(Player.IsAI);

    /// <summary>Takes the character over, or gives it back to who plays.</summary>
    public void SetSteeringEnabled(bool isEnabled)
    {
        Enabled = isEnabled;
        Player.SteeringAI = isEnabled ? this : null;
    }

    protected override void OnUpdate()
    {
        if (Player.IsMatchPaused || Player.IsDead)
            return;
        if (Waypoints.Count == 0)
            ChooseDestinations(ChooseDestinationReasons.Default);
        ReplanIfStuck();
        ReactToTrailsAhead();
        FollowPath();
        if (_detour is { } detour)
            PointToReach = detour;
        SwerveFromNewcomer();
    }

    void ReplanIfStuck()
    {
        _secondsSinceStuckCheck += Clock.Delta;
        if (_secondsSinceStuckCheck < StuckCheckInterval)
            return;
        var place = Position.XY();
        var isCaught = Vector2.Distance(_positionAtLastCheck, place) < StuckDistance;
        if (isCaught || _lastPointToReach == PointToReach)
            ChooseDestinations(ChooseDestinationReasons.Default);
        // Straight ahead lies the coast, so anywhere else is better until the next check.
        _detour = isCaught ? place + RollWanderOffset(new(ShortWanderDistance)) : null;
        (_lastPointToReach, _positionAtLastCheck, _secondsSinceStuckCheck) = (
            PointToReach,
            place,
            0
        );
    }

    /// <summary>Minds the trails before it: it goes around its own, and after that of its prey.</summary>
    protected virtual void ReactToTrailsAhead()
    {
        if (_isHunting)
            return;
        var place = Position.XY();
        var ahead = Object.Up.XY();
        var seen = Physics.FindFirstAt(
            place + ahead * ForwardSeeDistance,
            ForwardSeeDistance,
            MatchPhysicsLayers.Trails
        );
        if (seen?.Get<TrailCollider>() is not { } trail)
            return;
        if (trail.Owner == Player)
        {
            if (Character.AvoidsOwnTrail && IsAhead(seen.ClosestPoint(place) - place, ahead))
                ChooseDestinations(ChooseDestinationReasons.Default);
        }
        else if (trail.Owner != ProtectedNewcomer && ShouldHunt(trail.Owner))
        {
            Waypoints[0] = seen.ClosestPoint(place);
            FindPath();
            _isHunting = true;
        }
    }

    protected virtual bool ShouldHunt(PlayerBase trailOwner) =>
        Character.HuntingTarget == BotHuntingTarget.Everyone
        || (trailOwner.IsLocalPlayer && Character.HuntingTarget != BotHuntingTarget.Nobody);

    bool IsAhead(Vector2 offset, Vector2 heading) =>
        offset.Length() < ForwardSeeDistance
        && Vector2.Dot(offset.NormalizedOrZero(), heading) > MinDotForAhead;

    protected virtual void FollowPath()
    {
        if (WaypointsPath.Count == 0 || IsPathBlocked())
            FindPath();
        if (WaypointsPath.Count == 0)
            PointToReach = Waypoints[0];
        else
        {
            PointToReach = WaypointsPath[0];
            if (IsWaypointMet(WaypointsPath[0]))
                WaypointsPath.RemoveAt(0);
        }
        if (!IsWaypointMet(Waypoints[0]))
            return;
        Waypoints.RemoveAt(0);
        WaypointsPath.Clear();
        _isHunting = false;
    }

    /// <summary>Turns away from a player who has just come, and from the trail, whatever it was after.</summary>
    void SwerveFromNewcomer()
    {
        if (
            Player.IsLocalPlayer
            || ProtectedNewcomer is not { IsStarted: true, IsPlayerInZone: false } newcomer
        )
            return;
        var place = Position.XY();
        var way = newcomer.Position.XY() - place;
        if (newcomer.Trail.Collider is { Enabled: true } trail)
            way = Shorter(way, trail.ClosestPoint(place) - place);
        if (way.Length() < SwerveDistance && Vector2.Dot(way, Object.Up.XY()) > 0)
            PointToReach = place - way;
    }

    static Vector2 Shorter(Vector2 one, Vector2 other) =>
        one.LengthSquared() < other.LengthSquared() ? one : other;

    /// <summary>Somebody drew a trail across the way since it was found.</summary>
    bool IsPathBlocked()
    {
        if (_pathCrossesTrails || _playground.Get().Grid is not { } grid)
            return false;
        for (var i = 0; i < Math.Min(CheckedPathNodes, WaypointsPath.Count); i++)
            if (!grid.IsWalkable(WaypointsPath[i]))
                return true;
        return false;
    }

    /// <summary>Around the trails, or over them where they close every way.</summary>
    void FindPath()
    {
        if (_playground.Get().Grid is not { } grid)
            return;
        _pathCrossesTrails = !grid.TryFindPath(Position.XY(), Waypoints[0], WaypointsPath);
        if (_pathCrossesTrails)
            grid.TryFindPath(Position.XY(), Waypoints[0], WaypointsPath, ignoresObstacles: true);
    }

    protected virtual bool IsWaypointMet(Vector2 point) =>
        Vector2.DistanceSquared(point, Position.XY()) <= WaypointDistance * WaypointDistance;

    Vector2 ClampToArena(Vector2 waypoint) =>
        _playground.Get().IsPositionInside(waypoint)
            ? waypoint
            : _playground.Get().Grid?.FindNearestWalkable(waypoint) ?? waypoint;

    protected virtual Vector2 ChooseRandomZoneDest()
    {
        if (Player.OwnZone is { ZonePoints: { Length: > 0 } points })
            return Dice.Game.Pick(points);
        return Position.XY()
            + new Vector2(
                RollWithRandomSign(0, ShortWanderDistance),
                RollWithRandomSign(0, ShortWanderDistance)
            );
    }

    /// <summary>A place outside; who has much land goes farther for more, and at last for what is left.</summary>
    protected virtual Vector2 ChooseRandomWorldDest(Vector2 origin)
    {
        var reach =
            Character.WanderRange
            * Math.Max(1, MathF.Sqrt(Player.ZonePercent) / SqrtPercentAtNormalReach);
        var nearby = origin + RollWanderOffset(reach);
        var place = nearby;
        for (
            var i = 0;
            i < OutsideTries && !(IsInArenaOutsideOwnLand(place) && IsPathAllowed(origin, place));
            i++
        )
            place = origin + RollWanderOffset(reach);
        for (var i = 0; i < OutsideTries && !IsInArenaOutsideOwnLand(place); i++)
            place = _playground.Get().GetAvailablePosition(radius: 0);
        return IsInArenaOutsideOwnLand(place) ? place : nearby;
    }

    /// <summary>Whether it may go this way, for all the harm that does to others.</summary>
    protected virtual bool IsPathAllowed(Vector2 from, Vector2 to) => true;

    /// <summary>Back beside the way out, or a long trip would win no more than a strip.</summary>
    Vector2 GetWaypointBeforeHome(Vector2 home)
    {
        var wayOut = (Waypoints[0] + Waypoints[1]) / 2;
        var way = home - Waypoints[^1];
        var middle = home - way / 2;
        var aside = way.Rotated(90) * ReturnBulgeFraction;
        return Vector2.Dot(wayOut - middle, aside) > 0 ? middle - aside : middle + aside;
    }

    static Vector2 RollWanderOffset(Vector2 distanceRange) =>
        new(
            RollWithRandomSign(distanceRange.X, distanceRange.Y),
            RollWithRandomSign(distanceRange.X, distanceRange.Y)
        );

    bool IsInArenaOutsideOwnLand(Vector2 position) =>
        Player.OwnZone?.IsPointInside(position) != true
        && _playground.Get().IsPositionInside(position);

    static float RollWithRandomSign(float from, float to) =>
        Dice.Game.Between(from, to) * (Dice.Game.Chance(0.5f) ? 1 : -1);
}
