using Tolva2.Economy;
using Tolva2.Shop;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Shop;

/// <summary>The game with an open shop.</summary>
public abstract class ShopTest : FullGameTest
{
    /// <summary>A short break, and until what it brings has arrived.</summary>
    const int FramesToWait = 420;

    protected ShopTest(params string[] configurations)
        : base(configurations) { }

    protected static long Gems => CurrenciesController.GetCurrency(Currency.GE);

    protected static long Coins => CurrenciesController.GetCurrency(Currency.CO);

    /// <summary>A player would scroll there.</summary>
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
