using Tolva2.Economy;
using Tolva2.Tests.Screens;
using Tolva2.Ui;

namespace Tolva2.Tests.Presentation;

public sealed class PaidMinimapTests : FullGameTest
{
    [Fact]
    public void A_minimap_unlocked_for_20_gems_is_locked_again_after_12_hours()
    {
        FeatureManager.Configuration.PaidMinimap.Config.IsEnabled = true;
        CurrenciesController.SetCurrency(Currency.GE, 25);
        Match.Play();
        RunFrames(Second);
        Match.MainPlayer!.SetInvincible(true);

        Tap("UnlockMinimap");
        RunFrames(2);
        Assert.Equal(5, CurrenciesController.GetCurrency(Currency.GE));
        Assert.Null(UserInterface.Find("UnlockMinimap"));

        Clock.SetUtc(Clock.UtcNow.AddHours(11));
        RunFrames(2);
        Assert.Null(UserInterface.Find("UnlockMinimap"));

        Clock.SetUtc(Clock.UtcNow.AddHours(2));
        RunFrames(2);
        Tap("UnlockMinimap"); // fails, because the player has only 5 gems left
        Assert.Equal(5, CurrenciesController.GetCurrency(Currency.GE));
    }

    [Theory]
    [InlineData(19, 0, true)]
    [InlineData(20, 0, false)]
    [InlineData(0, 1, false)] // unlocked by waiting a few seconds
    public void The_button_that_unlocks_the_minimap_is_pale_if_the_player_has_too_few_gems(
        int gems,
        int unlocksByWaiting,
        bool isPale
    )
    {
        var config = FeatureManager.Configuration.PaidMinimap.Config;
        (config.IsEnabled, config.RVUnlocks) = (true, unlocksByWaiting);
        CurrenciesController.SetCurrency(Currency.GE, gems);
        Match.Play();
        RunFrames(Second);

        var button = Assert.IsType<RaisedButton>(UserInterface.Find("UnlockMinimap"));
        Assert.Equal(isPale, button.IsTooExpensive);
    }
}
