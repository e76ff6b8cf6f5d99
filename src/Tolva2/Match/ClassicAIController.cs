namespace Tolva2.Match;

/// <summary>How a bot treats others: whom it hunts, spares, visits or flees is up to its character and their time in the match.</summary>
public sealed class ClassicAIController : AIController
{
    /// <summary>Somebody so near scares a timid bot.</summary>
    const float AlarmDistance = 12;

    /// <summary>A player without a bot within this distance gets a visit.</summary>
    const float Lonely = 30;
    const float LongestVisit = 55;
    const float VisitDistance = 14;

    /// <summary>Into so many pieces a way is cut to see over whose land it leads.</summary>
    const int WayPieces = 6;

    readonly CachedService<ZoneManager> _characters = new();

    bool _isVisiting;

    protected override void ChooseWayOut()
    {
        _isVisiting = IsWantedAsCompany();
        if (_isVisiting)
            ChooseVisit();
        else
            base.ChooseWayOut();
    }

    protected override Vector2 ChooseWayHome() => _isVisiting ? Waypoints[0] : base.ChooseWayHome();

    protected override void LookAhead()
    {
        if (Character.IsTimid)
            FleeFromOthers();
        base.LookAhead();
    }

    protected override bool IsPrey(PlayerBase owner) =>
        base.IsPrey(owner) && !(owner.IsLocalPlayer && _isVisiting);

    /// <summary>Nobody plays alone for long: when no bot is near the player, the nearest one comes over.</summary>
    bool IsWantedAsCompany()
    {
        var characters = _characters.Get();
        if (characters.MainPlayer is not { IsDead: false } player || player == Player)
            return false;
        var distance = Distance(Player, player);
        if (distance < Lonely)
            return false;
        foreach (var other in characters.Players)
            if (other != player && !other.IsDead && Distance(other, player) < distance)
                return false;
        return true;
    }

    /// <summary>Leaves its land where the player is nearest, and stops before it gets in the way.</summary>
    void ChooseVisit()
    {
        var player = _characters.Get().MainPlayer!.Position.XY();
        var door = Player.Land?.ZoneCollider.ClosestPoint(player) ?? Position.XY();
        var way = Vector2.Distance(door, player) - VisitDistance;
        Waypoints.Add(door);
        Waypoints.Add(door.MoveTowards(player, Math.Clamp(way, 0, LongestVisit)));
    }

    /// <summary>
    /// False for a way that leads through the player's land and out again: what it parts from the rest is lost at once, which
    /// should happen seldom.
    /// </summary>
    protected override bool Spares(Vector2 from, Vector2 to)
    {
        if (Player.IsLocalPlayer || _characters.Get().MainPlayer?.PlayerZone is not { } land)
            return true;
        if (land.IsPointInside(to))
            return true;
        for (var i = 1; i < WayPieces; i++)
            if (land.IsPointInside(Vector2.Lerp(from, to, i / (float)WayPieces)))
                return false;
        return true;
    }

    static float Distance(PlayerBase one, PlayerBase other) =>
        Vector2.Distance(one.Position.XY(), other.Position.XY());

    /// <summary>Runs home, whatever it still had in mind outside.</summary>
    void FleeFromOthers()
    {
        if (Player.IsPlayerInZone || Waypoints.Count < 2 || !IsSomebodyNear())
            return;
        Waypoints.RemoveRange(0, Waypoints.Count - 1);
        WaypointsPath.Clear();
    }

    bool IsSomebodyNear()
    {
        foreach (var other in _characters.Get().Players)
            if (other != Player && !other.IsDead && Distance(Player, other) < AlarmDistance)
                return true;
        return false;
    }
}
