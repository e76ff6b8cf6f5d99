using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Tests.Screens;
using Tolva2.Ui;

namespace Tolva2.Tests.Economy;

public sealed class HeaderTests : FullGameTest
{
    static HeaderView Header => ServiceController.Get<HeaderView>();

    [Fact]
    public void The_header_shows_spent_gems_at_once_but_won_gems_only_with_their_animation()
    {
        CurrenciesController.SetCurrency(Currency.GE, 30);
        CurrenciesController.AddCurrency(Currency.GE, 10, Placement.debug);

        Header.FreezeShownBalances(new CurrencyAmount(Currency.GE, 10));
        Assert.Equal(30, GetShownBalance(Currency.GE));
        CurrenciesController.AddCurrency(Currency.GE, 5, Placement.debug);
        CurrenciesController.SpendCurrency(Currency.GE, 3, Placement.debug);
        Assert.Equal(27, GetShownBalance(Currency.GE));

        Header.AnimateGain(new(Currency.GE, 5), new(0, -3, 0));
        RunUntil(() => GetShownBalance(Currency.GE) > 27);
        CurrenciesController.SpendCurrency(Currency.GE, 1, Placement.debug);
        RunFrames(3 * Second);
        Assert.Equal(31, GetShownBalance(Currency.GE));
        Header.Hide();
        Header.Show();
        Assert.Equal(31, GetShownBalance(Currency.GE));

        Header.Release();
        RunFrames(Second);
        Assert.Equal(41, GetShownBalance(Currency.GE));
    }

    [Fact]
    public void The_ticket_balance_appears_and_is_explained_with_the_first_ticket()
    {
        Assert.Null(UserInterface.Find("SK"));

        CurrenciesController.AddCurrency(Currency.SK, 1, Placement.debug);
        RunFrames(Second);
        Assert.NotNull(UserInterface.Find("Ticket Hint"));
        CurrenciesController.SpendCurrency(Currency.SK, 1, Placement.debug);
        RunFrames(7 * Second);

        Assert.Equal(0, GetShownBalance(Currency.SK));
        Assert.Null(UserInterface.Find("Ticket Hint"));
    }

    [Fact]
    public void Tickets_are_not_explained_to_players_who_already_have_some_when_the_game_starts()
    {
        CurrenciesController.AddCurrency(Currency.SK, 9, Placement.debug);
        foreach (var key in TolvaStorage.SavedKeys.Where(key => key.StartsWith("Header.")).ToList())
            TolvaStorage.DeleteKey(key);

        RestartProgram();
        Start();

        Assert.Equal(9, GetShownBalance(Currency.SK));
        Assert.Null(UserInterface.Find("Ticket Hint"));
    }

    [Fact]
    public void The_plus_buttons_beside_the_balances_reappear_when_a_popup_is_closed()
    {
        AnalyticsHelper.SetGameCount(20);
        Header.Show(showPlus: false);

        Ui!.OpenPopup<SettingsPopupViewV2>()!.GoBack();

        Assert.NotNull(UserInterface.Find("Plus"));
    }

    [Fact]
    public void The_shop_does_not_open_over_a_match_if_a_plus_button_is_clicked_right_after_Play()
    {
        AnalyticsHelper.SetGameCount(20);
        Header.Show();
        Tap("Play");

        Tap("Plus");

        Assert.IsType<GameScreenView>(Ui!.CurrentScreen);
    }

    static long GetShownBalance(Currency currency) =>
        ((Counter)UserInterface.Find($"{currency}")!).Value;
}
