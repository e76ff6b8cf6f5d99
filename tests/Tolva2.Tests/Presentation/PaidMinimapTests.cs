using Tolva2.Economy;
using Tolva2.Tests.Screens;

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
}
