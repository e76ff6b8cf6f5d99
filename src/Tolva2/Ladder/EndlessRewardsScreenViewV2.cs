using Tolva2.Presentation;

namespace Tolva2.Ladder;

/// <summary>Screen on which the reward ladder has its new design, with a sea full of boats as background.</summary>
public sealed class EndlessRewardsScreenViewV2()
    : RewardLadderScreenView(new BoatSea(), RewardLadderTheme.Reskinned);
