using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.TeamBattle;

/// <summary>How the character leaves its team's land, and wins more when it returns to it or reaches a teammate's.</summary>
public sealed partial class TeamBattlePlayer
{
    /// <summary>A trail with fewer points is too short to become a strip of land. It becomes a circle instead.</summary>
    const int MinBandPoints = 4;
    const float ConnectingRadius = 2;

    /// <summary>Who owns the ground below the character, seen from that character.</summary>
    enum ZoneInfo
    {
        Nobody,
        Own,
        Team,
        Enemy,
    }

    ZoneInfo _ground = ZoneInfo.Own;
    TeamBattleZone? _enemyLand;

    public override bool IsPlayerInZone => _ground == ZoneInfo.Own;

    public override bool IsInEnemyZone => _ground == ZoneInfo.Enemy;

    public override ZoneBase? CurrentZone =>
        (IsPlayerInZone ? PlayerZone : _enemyLand).AliveOrNull();

    /// <summary>Corner of the land's outline nearest to where the character last left the land.</summary>
    public Vector2 ExitPoint { get; private set; }

    protected override void OnPhysicsStep()
    {
        PlayerZone = PlayerZone.AliveOrNull() ?? _zones.Get().GetZoneFor(Team);
        base.OnPhysicsStep();
        if (IsPlaying && !IsPumping)
            UpdateZoneUnderPlayer();
    }

    public override void DrawGivenShape(
        Vector2[] shape,
        bool showFlyingText,
        bool killPlayersInsideCreatedZone,
        bool ignoreTrail = false
    )
    {
        if (PlayerZone.AliveOrNull() is not { } zone)
            return;
        if (_ground != ZoneInfo.Own && Points.Count > 1)
            TurnTrailIntoLand(zone);
        else if (shape.Length > 0)
        {
            zone.AddLand(shape);
            zone.CheckPlayersToKillInArea(shape, this);
            MergeTeamAndCutEnemyLand(zone);
        }
    }

    /// <summary>Checks who owns the ground below the character. This can change even while the character stands still.</summary>
    void UpdateZoneUnderPlayer()
    {
        var (ground, zone) = FindZoneUnderPlayer();
        _enemyLand = ground == ZoneInfo.Enemy ? zone : null;
        if (ground == _ground)
            return;
        if (_ground == ZoneInfo.Own)
            OnLeftOwnLand();
        else if (_ground == ZoneInfo.Enemy)
            OnLeftEnemyLand();
        if (ground == ZoneInfo.Team)
            JoinTeammateLand(zone!);
        else if (ground == ZoneInfo.Own)
            CloseLoopOnOwnLand(PlayerZone!);
        else if (ground == ZoneInfo.Enemy)
            OnEnteredEnemyLand();
        else
            _ground = ground;
    }

    (ZoneInfo, TeamBattleZone?) FindZoneUnderPlayer()
    {
        if (PlayerZone is { } own && own.IsPointInside(Position2D))
            return (ZoneInfo.Own, own);
        var zone = _zones.Get().GetZoneFromPoint(Position2D);
        return zone is null ? (ZoneInfo.Nobody, null)
            : zone.Team == Team ? (ZoneInfo.Team, zone)
            : (ZoneInfo.Enemy, zone);
    }

    void OnLeftOwnLand()
    {
        _ground = ZoneInfo.Nobody;
        BeginTrail();
        if (PlayerZone is { ZonePoints: { Length: > 0 } outline })
            ExitPoint = outline[Territory.FindNearestPointIndex(outline, PositionLastFrame)];
        if (IsLocalPlayer)
            EventBus.FirePaintLeft(false);
        RaiseExitedZone(isOwn: true);
    }

    void OnEnteredEnemyLand()
    {
        _ground = ZoneInfo.Enemy;
        if (IsLocalPlayer)
            EventBus.FirePaintEntered(true);
        RaiseEnteredZone(isOwn: false);
        SteeringAI?.ChooseDestinations(ChooseDestinationReasons.OnZoneEnter);
    }

    void OnLeftEnemyLand()
    {
        _ground = ZoneInfo.Nobody;
        if (IsLocalPlayer)
            EventBus.FirePaintLeft(true);
        RaiseExitedZone(isOwn: false);
    }

    /// <summary>Turns the trail between two pieces of the team's land into land, so that they become one piece.</summary>
    void JoinTeammateLand(TeamBattleZone zone)
    {
        if (PlayerZone is { } own)
        {
            TurnTrailIntoLand(own);
            own.MergeZone(zone);
        }
        else
            CloseLoopOnOwnLand(PlayerZone = zone);
    }

    /// <summary>Turns the trail itself into land, but not the area that it encloses.</summary>
    void TurnTrailIntoLand(TeamBattleZone zone)
    {
        AddCurrentPositionToTrail();
        zone.AddLand(
            Points.Count < MinBandPoints
                ? Circles.MakeOutline(Position2D, ConnectingRadius)
                : Trail.ToLand(Points.Count, zone)
        );
        Trail.Clear();
        CloseLoopOnOwnLand(zone);
    }

    /// <summary>Closes the loop: the land in it now belongs to the team, even if it was the opponents' before.</summary>
    void CloseLoopOnOwnLand(TeamBattleZone zone)
    {
        // Set this first: the loop can kill characters, and code that reacts to that may ask where this one is.
        _ground = ZoneInfo.Own;
        if (Points.Count > 0)
            AddCurrentPositionToTrail();
        if (Points.Count > 1)
            zone.DrawZone(Points, this);
        Trail.Clear();
        zone.CutEnemyZones();
        SteeringAI?.ChooseDestinations(ChooseDestinationReasons.OnZoneEnter);
        RaiseEnteredZone(isOwn: true);
        if (IsLocalPlayer)
        {
            EventBus.FirePaintEntered(false);
            RaiseLoopClosed();
        }
        _match.Get().UpdatePercentage();
    }

    /// <summary>Called after land was painted. Merges it with the team's land, and cuts it out of the opponents' land.</summary>
    void MergeTeamAndCutEnemyLand(TeamBattleZone zone)
    {
        foreach (var mate in _zones.Get().GetZonesFor(Team))
            if (mate != zone && TolvaClipper.IsOverlapping(mate.ZonePoints, zone.ZonePoints))
                zone.MergeZone(mate);
        zone.CutEnemyZones();
        _match.Get().UpdatePercentage();
    }
}
