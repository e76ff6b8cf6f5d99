using Tolva2.Match;

namespace Tolva2.Geometry;

/// <summary>Brings the characters of a match with their land, and knows them all.</summary>
[StandIn("the characters of a match")]
public class ZoneManager : Component, IService
{
    public List<Player> Players { get; } = [];

    public virtual void OnServiceInitialize() { }

    /// <summary>Gives the land its owner.</summary>
    public void RegisterZone(Zone zone, SpawnPlayerModel spawnPlayerModel) { }
}
