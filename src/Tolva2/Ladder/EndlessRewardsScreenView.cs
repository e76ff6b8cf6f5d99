namespace Tolva2.Ladder;

/// <summary>Screen on which the reward ladder has its original design.</summary>
public sealed class EndlessRewardsScreenView() : RewardLadderScreenView(RewardLadderTheme.Original);
