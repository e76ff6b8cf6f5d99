using Tolva2.Scenery;

namespace Tolva2.Ladder;

/// <summary>The ladder as it looked at first, on the water.</summary>
public sealed class EndlessRewardsScreenView : RewardLadderScreenView
{
    private protected override RewardLadderTheme Theme => RewardLadderTheme.Original;

    protected override Element BuildBackground() => SeaBackground.Make();
}
