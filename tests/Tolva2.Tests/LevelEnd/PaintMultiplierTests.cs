using Tolva2.Economy;
using Tolva2.LevelEnd;
using Tolva2.Tests.Screens;
using Tolva2.World;

namespace Tolva2.Tests.LevelEnd;

public sealed class PaintMultiplierTests : FullGameTest
{
    [Theory]
    [InlineData(20, 3, 60)]
    [InlineData(20, 1, 20)] // a multiplier of 1 costs no ticket
    public void A_ticket_multiplies_the_paint_won_in_a_match_but_is_not_spent_if_the_multiplier_is_1(
        int landPercent,
        float multiplier,
        int expectedPercent
    )
    {
        var config = FeatureManager.Configuration.PaintMultiplier.Config;
        (config.IsEnabled, config.FirstTimeAppearance) = (true, 0);
        config.Multipliers = [multiplier, multiplier];
        CurrenciesController.SetCurrency(Currency.SK, 1);
        Match.Play();
        RunFrames(Second);
        Match.FinishGame(landPercent, win: false, victoryPlayer: null);
        RunUntil(() => Ui!.CurrentScreen is LevelEndScreenView);
        RunFrames(5 * Second);

        Tap("Multiply");

        Assert.Equal(expectedPercent, WorldDataModel.Instance.CurrentCountryProgressInt);
        Assert.Equal(multiplier > 1 ? 0 : 1, CurrenciesController.GetCurrency(Currency.SK));
    }

    [Theory]
    [InlineData(false, 30)]
    [InlineData(true, 20)]
    public void A_paint_bucket_adds_paint_to_the_country_unless_the_player_cancels_the_wait_for_it(
        bool stopsWaiting,
        int expectedPercent
    )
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
        if (stopsWaiting)
            PressEscape();
        RunFrames(6 * Second);

        Assert.Equal(expectedPercent, WorldDataModel.Instance.CurrentCountryProgressInt);
    }
}
