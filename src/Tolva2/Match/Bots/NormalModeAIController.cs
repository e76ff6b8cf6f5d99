namespace Tolva2.Match;

/// <summary>AI of bots in the normal mode. Bots visit a player who is alone, and timid ones flee from others.</summary>
public sealed class NormalModeAIController(PlayerBase player) : AIController(player)
{
    /// <summary>Distance at which another character scares a timid bot, in world units.</summary>
    const float AlarmDistance = 12;

    /// <summary>If no bot is within this distance of the player, the nearest one visits them. In world units.</summary>
    const float LonelyDistance = 30;
    const float MaxVisitTravelDistance = 55;
    const float VisitStopDistance = 14;

    /// <summary>Into how many parts a way is divided to check whether it crosses the player's land.</summary>
    const int WaySampleCount = 6;

    readonly CachedService<ZoneManager> _characters = new();

    bool _isVisiting;

    protected override void AddLandExitWaypoints()
    {
        _isVisiting = ShouldVisitPlayer();
        if (_isVisiting)
            AddPlayerVisitWaypoints();
        else
            base.AddLandExitWaypoints();
    }

    protected override Vector2 ChooseReturnPointOnLand() =>
        _isVisiting ? Waypoints[0] : base.ChooseReturnPointOnLand();

    protected override void ReactToTrailsAhead()
    {
        if (Character.IsTimid)
            FleeHomeIfThreatened();
        base.ReactToTrailsAhead();
    }

    protected override bool ShouldHunt(PlayerBase trailOwner) =>
        base.ShouldHunt(trailOwner) && !(trailOwner.IsLocalPlayer && _isVisiting);

    /// <summary>Whether this bot should visit the player, because it is the nearest one and still far away.</summary>
    bool ShouldVisitPlayer()
    {
        var characters = _characters.Get();
        if (characters.MainPlayer is not { IsDead: false } player || player == Player)
            return false;
        var distance = Distance(Player, player);
        if (distance < LonelyDistance)
            return false;
        foreach (var other in characters.Players)
            if (other != player && !other.IsDead && Distance(other, player) < distance)
                return false;
        return true;
    }

    /// <summary>Plans a way towards the player. It ends at some distance, so that the bot does not get in the way.</summary>
    void AddPlayerVisitWaypoints()
    {
        var player = _characters.Get().MainPlayer!.Position.XY();
        var exitPoint = Player.OwnZone?.ZoneCollider.ClosestPoint(player) ?? Position.XY();
        var distance = Vector2.Distance(exitPoint, player) - VisitStopDistance;
        Waypoints.Add(exitPoint);
        Waypoints.Add(
            exitPoint.MoveTowards(player, Math.Clamp(distance, 0, MaxVisitTravelDistance))
        );
    }

    /// <summary>
    /// Forbids ways that cross the player's land and leave it again. They would cut off a large part of the land at once, which
    /// should happen rarely.
    /// </summary>
    protected override bool IsPathAllowed(Vector2 from, Vector2 to)
    {
        if (Player.IsLocalPlayer || _characters.Get().MainPlayer?.PlayerZone is not { } land)
            return true;
        if (land.IsPointInside(to))
            return true;
        for (var i = 1; i < WaySampleCount; i++)
            if (land.IsPointInside(Vector2.Lerp(from, to, i / (float)WaySampleCount)))
                return false;
        return true;
    }

    static float Distance(PlayerBase one, PlayerBase other) =>
        Vector2.Distance(one.Position.XY(), other.Position.XY());

    void FleeHomeIfThreatened()
    {
        if (Player.IsPlayerInZone || Waypoints.Count < 2 || !IsAnotherCharacterNear())
            return;
        Waypoints.RemoveRange(0, Waypoints.Count - 1);
        WaypointsPath.Clear();
    }

    bool IsAnotherCharacterNear()
    {
        foreach (var other in _characters.Get().Players)
            if (other != Player && !other.IsDead && Distance(Player, other) < AlarmDistance)
                return true;
        return false;
    }
}
