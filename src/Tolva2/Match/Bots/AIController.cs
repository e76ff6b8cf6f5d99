namespace Tolva2.Match;

public enum ChooseDestinationReasons
{
    Default = 0,
    OnZoneEnter = 1,
}

/// <summary>Base class for the AI of bots. A bot leaves its land, makes some stops outside, and returns with a loop.</summary>
public abstract class AIController(PlayerBase player) : Component
{
    const float WaypointDistance = 5;
    const float StuckCheckInterval = 1;

    /// <summary>A bot that has moved less than this between two checks is stuck, for example in a bay. In world units.</summary>
    const float StuckDistance = 0.5f;
    const float MinDotForAhead = 0.1f;
    const float ShortWanderDistance = 5;
    const int OutsideTries = 6;
    const float LongReturnDistance = 15;

    /// <summary>How far a long way home curves to the side, as a fraction of its length.</summary>
    const float ReturnBulgeFraction = 0.3f;

    /// <summary>How many of the next points on its path a bot checks for new trails.</summary>
    const int CheckedPathNodes = 4;

    /// <summary>Bots with more than 4 percent of the arena go farther for new land. This is the square root of 4.</summary>
    const float SqrtPercentAtNormalReach = 2;

    /// <summary>Seconds after the player's arrival during which bots do not attack them.</summary>
    const float GraceSeconds = 15;

    /// <summary>Distance at which a bot turns away from a newly arrived player, in world units.</summary>
    const float SwerveDistance = 7;

    readonly CachedService<PlaygroundView> _playground = new();
    Vector2 _lastPointToReach;
    Vector2 _positionAtLastCheck;
    Vector2? _detour;
    float _secondsSinceStuckCheck;
    bool _isHunting;
    bool _pathCrossesTrails;

    protected PlayerBase Player { get; } = player;

    protected BotPersonality Character { get; } = BotPersonality.Draw();

    /// <summary>Places that the bot visits one after another.</summary>
    protected List<Vector2> Waypoints { get; } = [];

    /// <summary>Path to the first waypoint, around trails and the coast.</summary>
    protected List<Vector2> WaypointsPath { get; } = [];

    /// <summary>Position towards which the bot is running now.</summary>
    protected Vector2 PointToReach { get; set; }

    /// <summary>
    /// The player during their first seconds in the arena, in which bots must not attack them, or null later.
    /// </summary>
    PlayerBase? PlayerProtectedFromBots =>
        IGameModeController.Current?.MainPlayer is { } player
        && Clock.Time - player.SpawnTime < GraceSeconds
            ? player
            : null;

    /// <summary>Radius of the circle in front of the bot in which it notices trails, in world units.</summary>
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

    /// <summary>Plans a way out of the land, some stops outside, and a return to the land.</summary>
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

    protected virtual Vector2 ChooseReturnPointOnLand() => ChooseRandomZoneDest();

    protected override void OnStart() => SetSteeringEnabled(Player.IsAI);

    /// <summary>Lets the AI steer the character, or returns control to the player.</summary>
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
        var isStuck = Vector2.Distance(_positionAtLastCheck, place) < StuckDistance;
        if (isStuck || _lastPointToReach == PointToReach)
            ChooseDestinations(ChooseDestinationReasons.Default);
        // The coast blocks the way, so the bot runs to a random point nearby until the next check.
        _detour = isStuck ? place + RollWanderOffset(new(ShortWanderDistance)) : null;
        _lastPointToReach = PointToReach;
        _positionAtLastCheck = place;
        _secondsSinceStuckCheck = 0;
    }

    /// <summary>Makes the bot turn away from its own trail, or cut the trail of a character that it hunts.</summary>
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
        else if (trail.Owner != PlayerProtectedFromBots && ShouldHunt(trail.Owner))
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

    /// <summary>Makes the bot turn away from a newly arrived player and their trail, whatever else it was doing.</summary>
    void SwerveFromNewcomer()
    {
        if (
            Player.IsLocalPlayer
            || PlayerProtectedFromBots is not { IsStarted: true, IsPlayerInZone: false } newcomer
        )
            return;
        var place = Position.XY();
        var toThreat = newcomer.Position.XY() - place;
        if (newcomer.Trail.Collider is { Enabled: true } trail)
            toThreat = GetShorterVector(toThreat, trail.ClosestPoint(place) - place);
        if (toThreat.Length() < SwerveDistance && Vector2.Dot(toThreat, Object.Up.XY()) > 0)
            PointToReach = place - toThreat;
    }

    static Vector2 GetShorterVector(Vector2 one, Vector2 other) =>
        one.LengthSquared() < other.LengthSquared() ? one : other;

    /// <summary>Whether somebody has drawn a trail across the next points of the path.</summary>
    bool IsPathBlocked()
    {
        if (_pathCrossesTrails || _playground.Get().Grid is not { } grid)
            return false;
        for (var i = 0; i < Math.Min(CheckedPathNodes, WaypointsPath.Count); i++)
            if (!grid.IsWalkable(WaypointsPath[i]))
                return true;
        return false;
    }

    /// <summary>Finds a path around all trails, or across them if there is no other way.</summary>
    void FindPath()
    {
        if (_playground.Get().Grid is not { } grid)
            return;
        _pathCrossesTrails = !grid.TryFindPath(Position.XY(), Waypoints[0], WaypointsPath);
        if (_pathCrossesTrails)
            grid.TryFindPath(Position.XY(), Waypoints[0], WaypointsPath, ignoresObstacles: true);
    }

    bool IsWaypointMet(Vector2 point) =>
        Vector2.DistanceSquared(point, Position.XY()) <= WaypointDistance * WaypointDistance;

    Vector2 ClampToArena(Vector2 waypoint) =>
        _playground.Get().IsPositionInside(waypoint)
            ? waypoint
            : _playground.Get().Grid?.FindNearestWalkable(waypoint) ?? waypoint;

    Vector2 ChooseRandomZoneDest()
    {
        if (Player.OwnZone is { ZonePoints: { Length: > 0 } points })
            return Dice.Game.Pick(points);
        return Position.XY()
            + new Vector2(
                RollWithRandomSign(0, ShortWanderDistance),
                RollWithRandomSign(0, ShortWanderDistance)
            );
    }

    /// <summary>Returns a random place outside the bot's own land. The more land the bot has, the farther it goes.</summary>
    Vector2 ChooseRandomWorldDest(Vector2 origin)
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

    /// <summary>
    /// Whether the bot may run from one place to the other. Subclasses can forbid ways that harm others too much.
    /// </summary>
    protected virtual bool IsPathAllowed(Vector2 from, Vector2 to) => true;

    /// <summary>
    /// Returns a point that keeps the way home apart from the way out. Otherwise a long trip would win only a narrow strip.
    /// </summary>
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
