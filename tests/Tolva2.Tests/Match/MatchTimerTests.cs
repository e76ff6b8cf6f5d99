using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Match;

public sealed class MatchTimerTests : FullGameTest
{
    [Fact]
    public void When_the_match_timer_runs_out_the_player_can_buy_more_time_for_gems()
    {
        var config = FeatureManager.Configuration.ShorterGameplay.Config;
        (config.Timer, config.Duration, config.OfferedDuration) = (true, 5, 5);
        (config.FirstForRV, config.GemCostArray) = (false, [15, 30]);
        var bots = FeatureManager.Configuration.Gameplay.Config;
        (bots.DisabledBotsFTA, bots.PauseBotsDuringRevive) = (0, true);
        CurrenciesController.SetCurrency(Currency.GE, 20);
        Match.Play();
        Match.MainPlayer!.SetInvincible(true);

        RunFrames(6 * Second);
        Assert.True(Clock.IsPaused);
        Tap("ReviveForGems");
        RunFrames(4 * Second);
        Assert.Equal(5, CurrenciesController.GetCurrency(Currency.GE));
        Assert.True(Match is { IsInGame: true, IsPaused: false } && !Clock.IsPaused);

        RunFrames(2 * Second);
        PressEscape();

        Assert.False(Match.IsInGame || Clock.IsPaused);
    }

    [Fact]
    public void The_timer_cannot_end_a_match_that_the_player_has_already_won()
    {
        var config = FeatureManager.Configuration.ShorterGameplay.Config;
        (config.Timer, config.Duration) = (true, 2);
        Match.Play();
        RunFrames(3 * Second / 2);

        Match.MainPlayer!.DrawGivenShape(
            ServiceController.Get<PlaygroundView>().Points,
            showFlyingText: false,
            killPlayersInsideCreatedZone: false
        );
        RunFrames(Second);

        Assert.False(Clock.IsPaused);
        Assert.True(Match.MainPlayer is { IsVictorious: true, IsDead: false });
    }
}
