using Tolva2.Scenery;

namespace Tolva2.Ladder;

/// <summary>Screen on which the reward ladder has its original design, with the sea as background.</summary>
public sealed class EndlessRewardsScreenView()
    : RewardLadderScreenView(new SeaBackground(), RewardLadderTheme.Original);
