using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Tests.Core;
using static Tolva2.Economy.CurrenciesController;

namespace Tolva2.Tests.Economy;

public class WalletTests : GameTest
{
    readonly List<CurrencyChange> _changes = [];

    public WalletTests() => OnCurrencyChanged += _changes.Add;

    [Theory]
    [InlineData(Currency.GE, 10, 10, 0)]
    [InlineData(Currency.GE, 9, 10, 9)] // too few gems: none are taken
    [InlineData(Currency.GE, 10, -5, 5)]
    [InlineData(Currency.FREE, 0, 1, 0)]
    public void Spending_lowers_a_balance_by_the_price_but_changes_nothing_if_the_balance_is_too_low(
        Currency currency,
        int before,
        int price,
        int after
    )
    {
        SetCurrency(currency, before);
        _changes.Clear();

        SpendCurrency(currency, price, Placement.debug);

        Assert.Equal(after, GetCurrency(currency));
        Assert.Equal(
            before == after ? [] : [new(currency, after, after - before, default)],
            _changes
        );
    }

    [Theory]
    [InlineData(Currency.GE, 3, 1.5f, 5)]
    [InlineData(Currency.CO, 25, 1.5f, 38)]
    [InlineData(Currency.CHEST, 2, 1.5f, 2)] // for chests, this number is not an amount but the kind of chest
    public void Multiplying_prizes_increases_coins_and_gems_but_does_not_change_chests(
        Currency currency,
        int quantity,
        float factor,
        int multiplied
    ) => Assert.Equal(multiplied, (new CurrencyAmount(currency, quantity) * factor).Quantity);

    [Fact]
    public void Balances_are_kept_after_a_restart_but_a_damaged_one_becomes_zero()
    {
        AddCurrency(Currency.CO, 5_000_000_000, Placement.gameplay);
        AddCurrency(Currency.CO_Multiplier, 7, Placement.gameplay);
        TolvaStorage.SetString("Currency.GE", "abc");

        RestartProgram();

        Assert.Equal(5_000_000_007, GetCurrency(Currency.CO));
        Assert.Equal(0, GetCurrency(Currency.GE));
        Assert.Equal(0, GetCurrency(Currency.GE));
        ExpectError("Currency.GE");
        AddCurrency(Currency.GE, 5, Placement.gameplay);
        Assert.Equal("5", TolvaStorage.GetString("Currency.GE"));
    }

    [Fact]
    public void An_exception_in_one_balance_listener_does_not_stop_the_other_listeners()
    {
        OnCurrencyChanged += Fail;
        OnCurrencyChanged += _changes.Add;

        AddCurrency(new CurrencyAmount(Currency.SK, 2), Placement.gameplay);

        Assert.Equal(2, _changes.Count);
        ExpectError("on strike");
        OnCurrencyChanged -= _changes.Add;
        OnCurrencyChanged -= Fail;

        static void Fail(CurrencyChange change) => throw new InvalidOperationException("on strike");
    }

    [Fact]
    public void The_callback_for_a_closed_chest_runs_even_if_the_chest_cannot_open()
    {
        var isClosed = false;

        AddCurrency(Currency.CHEST, 0, Placement.gameplay, onChestClosed: () => isClosed = true);

        Assert.True(isClosed);
        Assert.Empty(_changes);
        ExpectError("chest");
    }

    [Theory]
    [InlineData(999, "999")]
    [InlineData(1000, "1K")]
    [InlineData(1040, "1.0K")]
    [InlineData(1500, "1.50K")]
    [InlineData(1999, "2.00K")]
    [InlineData(2_500_000, "2.50M")]
    [InlineData(-1500, "-1500")]
    public void Amounts_from_1000_are_shortened_with_K_and_from_a_million_with_M(
        int value,
        string text
    ) => Assert.Equal(text, value.FormatCurrency());

    public override void Dispose()
    {
        OnCurrencyChanged -= _changes.Add;
        base.Dispose();
    }
}
