namespace Tolva2.LevelEnd;

/// <summary>A prize on the way to the full arena.</summary>
/// <param name="Position">The share of the arena in percent that earns it.</param>
public sealed record GameplayMilestonesPrize(string PrizeType, float Position, bool Reached);

/// <summary>The prizes along the way of a match.</summary>
[StandIn("the prizes on the way")]
public sealed class GameplayMilestonesController : IService
{
    public List<GameplayMilestonesPrize> CurrentPrizes { get; } = [];

    public void OnServiceInitialize() { }
}
