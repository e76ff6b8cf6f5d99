using Tolva2.Boot;
using Tolva2.Economy;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Match;

public sealed class MatchClockTests : MenuTest
{
    [Fact]
    public void Time_can_be_had_when_it_is_up_and_without_it_the_match_is_over()
    {
        var config = FeatureManager.Configuration.ShorterGameplay.Config;
        (config.Timer, config.Duration, config.OfferedDuration) = (true, 5, 5);
        (config.FirstForRV, config.GemCostArray) = (false, [15, 30]);
        CurrenciesController.SetCurrency(Currency.GE, 20);
        Match.Play();
        Match.MainPlayer!.SetInvincible(true);

        Run(6 * Second);
        Assert.True(Clock.IsHeld);
        Tap("ReviveForGems");
        Run(4 * Second);
        Assert.Equal(5, CurrenciesController.GetCurrency(Currency.GE));
        Assert.True(Match is { IsInGame: true } && !Clock.IsHeld);

        Run(2 * Second);
        PressEscape();

        Assert.False(Match.IsInGame || Clock.IsHeld);
    }
}
