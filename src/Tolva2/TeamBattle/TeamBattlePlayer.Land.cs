using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.TeamBattle;

/// <summary>How it leaves the land of its team, and comes back with a loop or to a mate.</summary>
public sealed partial class TeamBattlePlayer
{
    /// <summary>A shorter way to a mate becomes a circle instead of a band.</summary>
    const int MinBandPoints = 4;
    const float ConnectingRadius = 2;

    /// <summary>Whose land that is, as this character sees it.</summary>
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

    /// <summary>The corner of the land from which it went out.</summary>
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

    /// <summary>Land changes below a character that stands still, so the ground is asked and not remembered.</summary>
    void UpdateZoneUnderPlayer()
    {
        var (ground, zone) = FindZoneUnderPlayer();
        _enemyLand = ground == ZoneInfo.Enemy ? zone : null;
        if (ground == _ground)
            return;
        if (_ground == ZoneInfo.Own)
            LeaveOwnLand();
        else if (_ground == ZoneInfo.Enemy)
            LeaveEnemyLand();
        if (ground == ZoneInfo.Team)
            JoinTeammateLand(zone!);
        else if (ground == ZoneInfo.Own)
            EnterOwnLand(PlayerZone!);
        else if (ground == ZoneInfo.Enemy)
            EnterEnemyLand();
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

    void LeaveOwnLand()
    {
        _ground = ZoneInfo.Nobody;
        BeginTrail();
        if (PlayerZone is { ZonePoints: { Length: > 0 } outline })
            ExitPoint = outline[Territory.FindNearestPointIndex(outline, PositionLastFrame)];
        if (IsLocalPlayer)
            EventBus.FirePaintLeft(false);
        RaiseExitedZone(isOwn: true);
    }

    void EnterEnemyLand()
    {
        _ground = ZoneInfo.Enemy;
        if (IsLocalPlayer)
            EventBus.FirePaintEntered(true);
        RaiseEnteredZone(isOwn: false);
        SteeringAI?.ChooseDestinations(ChooseDestinationReasons.OnZoneEnter);
    }

    void LeaveEnemyLand()
    {
        _ground = ZoneInfo.Nobody;
        if (IsLocalPlayer)
            EventBus.FirePaintLeft(true);
        RaiseExitedZone(isOwn: false);
    }

    /// <summary>The way between two lands of a team becomes land, and makes one of them.</summary>
    void JoinTeammateLand(TeamBattleZone zone)
    {
        if (PlayerZone is { } own)
        {
            TurnTrailIntoLand(own);
            own.MergeZone(zone);
        }
        else
            EnterOwnLand(PlayerZone = zone);
    }

    /// <summary>The trail itself becomes land, without what it encloses.</summary>
    void TurnTrailIntoLand(TeamBattleZone zone)
    {
        AddCurrentPositionToTrail();
        zone.AddLand(
            Points.Count < MinBandPoints
                ? Circles.MakeOutline(Position2D, ConnectingRadius)
                : Trail.ToLand(Points.Count, zone)
        );
        Trail.Clear();
        EnterOwnLand(zone);
    }

    /// <summary>Closes the loop, and takes from the other team what lies in it.</summary>
    void EnterOwnLand(TeamBattleZone zone)
    {
        // First of all, since the loop changes the land of others too.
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

    /// <summary>Paint reaches others too: mates join in, the other team loses what lies below.</summary>
    void MergeTeamAndCutEnemyLand(TeamBattleZone zone)
    {
        foreach (var mate in _zones.Get().GetZonesFor(Team))
            if (mate != zone && TolvaClipper.IsOverlapping(mate.ZonePoints, zone.ZonePoints))
                zone.MergeZone(mate);
        zone.CutEnemyZones();
        _match.Get().UpdatePercentage();
    }
}
