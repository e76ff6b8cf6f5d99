using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Tests.Screens;
using Tolva2.Ui;

namespace Tolva2.Tests.Economy;

public sealed class HeaderTests : MenuTest
{
    static HeaderView Header => ServiceController.Get<HeaderView>();

    [Fact]
    public void What_was_won_waits_for_its_flight_and_what_is_paid_does_not()
    {
        CurrenciesController.SetCurrency(Currency.GE, 30);
        CurrenciesController.AddCurrency(Currency.GE, 10, Placement.debug);

        Header.HoldBalances(new CurrencyAmount(Currency.GE, 10));
        Assert.Equal(30, Shown(Currency.GE));
        CurrenciesController.AddCurrency(Currency.GE, 5, Placement.debug);
        CurrenciesController.SpendCurrency(Currency.GE, 3, Placement.debug);
        Assert.Equal(27, Shown(Currency.GE));

        Header.Release();
        RunFrames(Second);
        Assert.Equal(42, Shown(Currency.GE));
    }

    [Fact]
    public void Tickets_are_shown_from_the_first_one_on_and_explained_once()
    {
        Assert.Null(UserInterface.Find("SK"));

        CurrenciesController.AddCurrency(Currency.SK, 1, Placement.debug);
        RunFrames(Second);
        Assert.NotNull(UserInterface.Find("Ticket Hint"));
        CurrenciesController.SpendCurrency(Currency.SK, 1, Placement.debug);
        RunFrames(7 * Second);

        Assert.Equal(0, Shown(Currency.SK));
        Assert.Null(UserInterface.Find("Ticket Hint"));
    }

    [Fact]
    public void Who_had_tickets_before_they_were_explained_reads_nothing()
    {
        CurrenciesController.AddCurrency(Currency.SK, 9, Placement.debug);
        foreach (var key in TolvaStorage.SavedKeys.Where(key => key.StartsWith("Header.")).ToList())
            TolvaStorage.DeleteKey(key);

        RestartProgram();
        Start();

        Assert.Equal(9, Shown(Currency.SK));
        Assert.Null(UserInterface.Find("Ticket Hint"));
    }

    [Fact]
    public void After_a_popup_the_way_into_the_shop_is_back()
    {
        AnalyticsHelper.SetGameCount(20);
        Header.Show(showPlus: false);

        Ui!.OpenPopup<SettingsPopupViewV2>()!.GoBack();

        Assert.NotNull(UserInterface.Find("Plus"));
    }

    static long Shown(Currency currency) => ((Counter)UserInterface.Find($"{currency}")!).Value;
}
