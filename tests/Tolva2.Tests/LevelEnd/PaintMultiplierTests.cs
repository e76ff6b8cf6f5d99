using Tolva2.Economy;
using Tolva2.LevelEnd;
using Tolva2.Tests.Screens;
using Tolva2.World;

namespace Tolva2.Tests.LevelEnd;

public sealed class PaintMultiplierTests : MenuTest
{
    [Theory]
    [InlineData(20, 3, 60)]
    [InlineData(20, 1, 20)] // nobody pays for that
    public void Paint_can_be_had_several_times(int painted, float multiplier, int expected)
    {
        var config = FeatureManager.Configuration.PaintMultiplier.Config;
        (config.IsEnabled, config.FirstTimeAppearance) = (true, 0);
        config.Multipliers = [multiplier, multiplier];
        CurrenciesController.SetCurrency(Currency.SK, 1);
        Match.Play();
        RunFrames(Second);
        Match.FinishGame(painted, win: false, victoryPlayer: null);
        RunUntil(() => Ui!.CurrentScreen is LevelEndScreenView);
        RunFrames(5 * Second);

        Tap("Multiply");

        Assert.Equal(expected, WorldDataModel.Instance.CurrentCountryProgressInt);
        Assert.Equal(multiplier > 1 ? 0 : 1, CurrenciesController.GetCurrency(Currency.SK));
    }

    [Theory]
    [InlineData(false, 30)]
    [InlineData(true, 20)]
    public void A_bucket_of_paint_costs_a_whole_break(bool isLeft, int expected)
    {
        var config = FeatureManager.Configuration.WorldV3.Config;
        (config.LevelEndPaintBucketFirstTimeAppearance, config.LevelEndPaintbucketShowInterval) = (
            0,
            1
        );
        config.PaintbucketFillAmount = 0.1f;
        Match.Play();
        RunFrames(Second);
        Match.FinishGame(20, win: false, victoryPlayer: null);
        RunUntil(() => UserInterface.Find("PourPaint") is not null);
        RunFrames(Second);

        Tap("PourPaint");
        RunFrames(Second);
        if (isLeft)
            PressEscape();
        RunFrames(6 * Second);

        Assert.Equal(expected, WorldDataModel.Instance.CurrentCountryProgressInt);
    }
}
