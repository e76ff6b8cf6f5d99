using Tolva2.Ui;

namespace Tolva2.Ladder;

/// <summary>Screen on which the reward ladder has its new design, with a rotating sun as background.</summary>
public sealed class EndlessRewardsScreenViewV2()
    : RewardLadderScreenView(BuildBackground(), RewardLadderTheme.Reskinned)
{
    const float SecondsOfTurn = 50;

    static LightRaysBackground BuildBackground()
    {
        var sun = new LightRaysBackground("Sun");
        (sun.CentreColour, sun.BottomColour, sun.DegreesPerSecond) = (
            "#FFB547",
            "#E0568F",
            360 / SecondsOfTurn
        );
        sun.FillParent();
        return sun;
    }
}
