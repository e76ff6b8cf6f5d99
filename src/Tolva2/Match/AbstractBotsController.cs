namespace Tolva2.Match;

/// <summary>Says how many bots there may be.</summary>
[StandIn("the bots")]
public abstract class AbstractBotsController : IService
{
    /// <summary>The most bots that lived at the same time in this match.</summary>
    public int PeakConcurrentBots => 0;

    public void OnServiceInitialize() { }
}
