using Tolva2.Economy;
using Tolva2.Shop;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Shop;

/// <summary>Base class for tests of the shop in the full game.</summary>
public abstract class ShopTest : FullGameTest
{
    /// <summary>Covers the few seconds that the player may have to wait, and the animation of what they get.</summary>
    const int FramesToWait = 420;

    protected ShopTest(params string[] configurations)
        : base(configurations) { }

    protected static long Gems => CurrenciesController.GetCurrency(Currency.GE);

    protected static long Coins => CurrenciesController.GetCurrency(Currency.CO);

    /// <summary>Scrolls to the button, clicks it and waits until the purchase is done.</summary>
    protected void ClickAndWait(string buttonName, int clicks = 1)
    {
        var button = UserInterface.Find(buttonName)!;
        ScrollView.FindContaining(button)!.CentreOn(button, 0);
        RunFrames(2);
        for (var i = 0; i < clicks; i++)
            Tap(buttonName);
        RunFrames(FramesToWait);
    }

    protected static bool IsAvailable(string buttonName) =>
        UserInterface.Find(buttonName) is Button { IsLocked: false };

    protected void Open<T>()
        where T : AbstractShopScreenView
    {
        Ui!.OpenScreenSync<T>();
        RunFrames(40);
    }

    protected void PassTime(double hours)
    {
        Clock.SetUtc(Clock.UtcNow.AddHours(hours));
        RunFrames(2);
    }
}
