namespace Tolva2.Match;

/// <summary>How a bot treats others: whom it hunts, spares, visits or flees is up to its character and their time in the match.</summary>
public sealed class NormalModeAIController : AIController
{
    /// <summary>Somebody so near scares a timid bot.</summary>
    const float AlarmDistance = 12;

    /// <summary>A player without a bot within this distance gets a visit.</summary>
    const float LonelyDistance = 30;
    const float MaxVisitTravelDistance = 55;
    const float VisitStopDistance = 14;

    /// <summary>Into so many pieces a way is cut to see over whose land it leads.</summary>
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

    /// <summary>Nobody plays alone for long: when no bot is near the player, the nearest one comes over.</summary>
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

    /// <summary>Leaves its land where the player is nearest, and stops before it gets in the way.</summary>
    void AddPlayerVisitWaypoints()
    {
        var player = _characters.Get().MainPlayer!.Position.XY();
        var door = Player.OwnZone?.ZoneCollider.ClosestPoint(player) ?? Position.XY();
        var way = Vector2.Distance(door, player) - VisitStopDistance;
        Waypoints.Add(door);
        Waypoints.Add(door.MoveTowards(player, Math.Clamp(way, 0, MaxVisitTravelDistance)));
    }

    /// <summary>
    /// False for a way that leads through the player's land and out again: what it parts from the rest is lost at once, which
    /// should happen seldom.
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

    /// <summary>Runs home, whatever it still had in mind outside.</summary>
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
