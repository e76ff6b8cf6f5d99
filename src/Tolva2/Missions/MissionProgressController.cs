namespace Tolva2.Missions;

/// <summary>Counts what the player does towards missions.</summary>
[StandIn("the missions")]
public sealed class MissionProgressController : IService
{
    public void RegisterProgress(MissionMetrics metric, int progress) { }

    /// <summary>Counts a share, in percent.</summary>
    public void RegisterProgress(MissionMetrics metric, float progress) { }
}
