using Tolva2.Match;

namespace Tolva2.TeamBattle;

/// <summary>All pieces of land in a team battle.</summary>
public sealed class TeamBattleZonesManager : ZonesManager<TeamBattleZone>
{
    public TeamBattleZone? GetZoneFor(Team team) => GetZones().Find(zone => zone.Team == team);

    public List<TeamBattleZone> GetZonesFor(Team team) =>
        GetZones().FindAll(zone => zone.Team == team);

    public float GetAreaFor(Team team)
    {
        var area = 0f;
        foreach (var zone in GetZones())
            if (zone.Team == team)
                area += zone.GetMeshArea();
        return area;
    }
}
