namespace Tolva2.Ladder;

/// <summary>Screen on which the reward ladder has its new design.</summary>
public sealed class EndlessRewardsScreenViewV2()
    : RewardLadderScreenView(RewardLadderTheme.Reskinned);
