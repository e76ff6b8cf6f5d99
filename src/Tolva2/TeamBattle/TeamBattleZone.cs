using Clipper2Lib;
using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.TeamBattle;

/// <summary>A piece of a team's land. Several teammates can share it: their pieces merge when they are connected.</summary>
public sealed class TeamBattleZone : GenericZone<TeamBattlePlayer>
{
    readonly CachedService<TeamBattleZonesManager> _zones = new();
    readonly CachedService<TeamBattleZoneManager> _characters = new();
    readonly CachedService<Match.PlaygroundView> _arena = new();

    public required Team Team { get; init; }

    public required TeamColor TeamColor { get; init; }

    /// <summary>Living characters that enlarge this piece with their loops.</summary>
    public IEnumerable<TeamBattlePlayer> Owners =>
        _characters.Get().GetTeamMembers(Team).Where(player => player.PlayerZone == this);

    public override int ZoneId => (int)TeamColor;

    public override bool IsOwnedBy(int ownerId)
    {
        foreach (var player in _characters.Get().GetTeamMembers(Team))
            if (player.PlayerZone == this && player.ID == ownerId)
                return true;
        return false;
    }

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

    /// <summary>Adds a shape to this land, except for parts outside the arena or without a connection to the land.</summary>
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

    /// <summary>Merges another piece of the same team's land into this one. The owners of both now share it.</summary>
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

    /// <summary>Cuts this land out of all land of the other team.</summary>
    public void CutEnemyZones()
    {
        foreach (var other in _zones.Get().GetZones().ToArray())
            if (other.Team != Team && other.IsIntersecting(this))
                other.CutZone(this);
    }

    /// <summary>Cuts land of the other team out of this land. If it falls apart, each part becomes land of its own.</summary>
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

    /// <summary>Removes this land from the arena, unless it is the last of a team that still has living characters.</summary>
    /// <param name="successor">Land that its owners get instead. If null, they get another piece of their team's land.</param>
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

    /// <summary>Makes a part that was cut off land of its own. Owners who stand on it, or left from there, go with it.</summary>
    void SplitOff(Vector2[] piece)
    {
        var zone = Make(piece, Team, TeamColor);
        foreach (var owner in Owners.ToArray())
            if (piece.Contains(owner.ExitPoint) || zone.IsPointInside(owner.Position.XY()))
                owner.PlayerZone = zone;
    }
}
