using Tolva2.Match;

namespace Tolva2.Geometry;

/// <summary>Knows the characters of the match and their land.</summary>
[StandIn("the zones of a match")]
public sealed class GameplayZonesManager : IService
{
    public List<Player> Players { get; } = [];

    public void OnServiceInitialize() { }
}
