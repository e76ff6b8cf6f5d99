using Clipper2Lib;
using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.TeamBattle;

/// <summary>A piece of the land of a team. Its owners draw into it; where mates meet, two pieces become one.</summary>
public sealed class TeamBattleZone : GenericZone<TeamBattlePlayer>
{
    readonly CachedService<TeamBattleZonesManager> _zones = new();
    readonly CachedService<TeamBattleZoneManager> _characters = new();
    readonly CachedService<Match.PlaygroundView> _arena = new();

    public required Team Team { get; init; }

    public required TeamColor TeamColor { get; init; }

    /// <summary>Who draws into it.</summary>
    public IEnumerable<TeamBattlePlayer> Owners =>
        _characters.Get().GetTeamMembers(Team).Where(player => player.PlayerZone == this);

    public override int ZoneId => (int)TeamColor;

    /// <summary>Asked by everybody in each frame.</summary>
    public override bool IsOwnedBy(int ownerId)
    {
        foreach (var player in _characters.Get().GetTeamMembers(Team))
            if (player.PlayerZone == this && player.ID == ownerId)
                return true;
        return false;
    }

    /// <summary>Land of a team, from its outline on.</summary>
    public static TeamBattleZone Make(Vector2[] outline, Team team, TeamColor colour)
    {
        var zone = new SceneObject($"{colour} Land").Add(
            new TeamBattleZone { Team = team, TeamColor = colour }
        );
        zone.Color = colour.GetColour();
        zone.LandView.Pattern = colour.GetLandPattern();
        zone.GenerateZoneMesh(outline);
        zone._zones.Get().RegisterZone(zone);
        return zone;
    }

    /// <summary>Adds what of a shape lies in the arena.</summary>
    public void AddLand(Vector2[] shape)
    {
        if (shape.Length > 2)
            GenerateZoneMesh(
                Territory.ClipToArena(
                    _arena.Get().Points,
                    Territory.AddConnectedParts(ZonePoints, shape),
                    ZonePoints
                )
            );
    }

    /// <summary>Takes other land of the same team in, with all who own that.</summary>
    public void MergeZone(TeamBattleZone other)
    {
        if (
            other == this
            || TolvaClipper.ClipAll(other.ZonePoints, ZonePoints, ClipType.Union)
                is not [var whole, .. var rest]
        )
            return;
        foreach (var piece in rest)
            SplitOff(piece);
        GenerateZoneMesh(whole);
        other.KillZone(successor: this);
    }

    /// <summary>What it covers is the other team's no more.</summary>
    public void CutEnemyZones()
    {
        foreach (var other in _zones.Get().GetZones().ToArray())
            if (other.Team != Team && other.IsIntersecting(this))
                other.CutZone(this);
    }

    /// <summary>Loses what the other team has drawn here.</summary>
    public void CutZone(TeamBattleZone other)
    {
        if (!TolvaClipper.IsOverlapping(ZonePoints, other.ZonePoints))
            return;
        if (
            TolvaClipper.ClipAll(ZonePoints, other.ZonePoints, ClipType.Difference)
            is not [var kept, .. var rest]
        )
        {
            KillZone(successor: null);
            return;
        }
        GenerateZoneMesh(kept);
        foreach (var piece in rest)
            SplitOff(piece);
    }

    /// <summary>Takes the land from the map. The last that a living team has is never lost.</summary>
    /// <param name="successor">The land of its owners from now on; without one they take the first of their team.</param>
    public void KillZone(TeamBattleZone? successor)
    {
        var owners = Owners.ToArray();
        if (owners.Length > 0 && _zones.Get().GetZonesFor(Team).Count == 1)
            return;
        _zones.Get().DeregisterZone(this);
        foreach (var owner in owners)
            owner.PlayerZone = successor ?? _zones.Get().GetZoneFor(Team);
        Object.Destroy();
    }

    protected override void ProcessDrawnZone(
        TeamBattlePlayer player,
        Vector2[] mergedZonePoints,
        Vector2[] addedZonePoints
    )
    {
        GenerateZoneMesh(mergedZonePoints);
        WonLandView.Show(addedZonePoints);
        CheckPlayersToKillInArea(addedZonePoints, player);
    }

    protected override List<TeamBattlePlayer> GetPlayers() =>
        [.. _characters.Get().LivingCharacters];

    protected override bool CanKillPlayer(TeamBattlePlayer player) =>
        player.IsAlive() && player.Team != Team;

    /// <summary>Whoever left from this piece, or stands on it, goes with it.</summary>
    void SplitOff(Vector2[] piece)
    {
        var zone = Make(piece, Team, TeamColor);
        foreach (var owner in Owners.ToArray())
            if (piece.Contains(owner.ExitPoint) || zone.IsPointInside(owner.Position.XY()))
                owner.PlayerZone = zone;
    }
}
