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
        Run(Second);
        Match.FinishGame(painted, win: false, victoryPlayer: null);
        while (Ui!.CurrentScreen is not LevelEndScreenView)
            Run();
        Run(5 * Second);

        Tap("Multiply");

        Assert.Equal(expected, WorldDataModel.Instance.CurrentCountryProgressInt);
        Assert.Equal(multiplier > 1 ? 0 : 1, CurrenciesController.GetCurrency(Currency.SK));
    }
}
