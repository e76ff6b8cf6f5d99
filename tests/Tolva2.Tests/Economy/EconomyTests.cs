using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Economy;

public class EconomyTests : GameTest
{
    static FeatureConfiguration Features => FeatureManager.Configuration;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_price_and_prize_named_in_the_configuration_has_an_amount(bool isShipped)
    {
        if (isShipped)
            ZandorHalvex.Configuration = ConfigurationOverrides.MakeWithShippedFile();
        Features.InitializeAllFeatures();
        var economy = new EconomyController();
        economy.ApplyConfiguredOverrides();

        Assert.Empty(economy.UndefinedAmountIds);
        Assert.All(economy.AmountsById, entry =>
            Assert.Equal("", entry.Value.GetValidationError())
        );
    }

    [Fact]
    public void A_missing_price_for_character_upgrades_is_reported()
    {
        Features.CharacterPowers.Config.CharactersConfigJson =
            "{ 'RarityConfigs': [{ 'CoinsRequiredBaseSinkId': 'co_3' }] }";

        Assert.Equal(["co_3"], Open("{}").UndefinedAmountIds);
    }

    [Theory]
    [InlineData("'Q': 123, 'R': 10", 180, 120)] // rewards in coins are multiplied by 1.5
    [InlineData("'Q': 25, 'R': 10", 40, 20)] // 25 is rounded to 20, because halves go to the even number
    [InlineData("'Q': 35, 'R': 10", 50, 40)]
    [InlineData("'T': 2, 'F': 'countryLevel * 100', 'Ma': 1000, 'R': 50", 450, 300)]
    [InlineData("'T': 2, 'F': 'Pow(countryLevel, 9)', 'Ma': 1000", 1500, 1000)]
    [InlineData("'T': 2, 'F': 'if(countryLevel > 2, 7, 8) * anything', 'Ma': 100", 10, 7)]
    [InlineData("'T': 2, 'F': '1 / 0', 'Ma': 100, 'R': 50", 150, 100)]
    public void Configured_amounts_are_rounded_and_kept_within_limits_after_a_multiplier_is_applied(
        string amount,
        int prize,
        int price
    )
    {
        EconomyFormulaHelper.CountryLevel = 3;
        var economy = Open(
            $"{{ 'x': {{ 'C': 1, {amount} }} }}",
            "[{ 'Multiplier': 1.5, 'Currency': 1, 'TransactionType': 0 }]"
        );

        Assert.Equal(new(Currency.CO, prize), economy.GetTap("x"));
        Assert.Equal(new(Currency.CO, price), economy.GetSink("x"));
    }

    [Theory]
    [InlineData("1 +")]
    [InlineData("Max(1, 2)")]
    [InlineData(
        "(((((((((((((((((((((((((((((((((((((((((((((((((((((((((((((((((((((((((((((((((((("
    )]
    public void An_invalid_prize_formula_gives_the_configured_minimum(string formula)
    {
        var economy = Open($"{{ 'x': {{ 'C': 2, 'T': 2, 'F': '{formula}', 'Mi': 4, 'Ma': 9 }} }}");

        Assert.Equal(new(Currency.GE, 4), economy.GetTap("x"));
        ExpectError("cannot be evaluated");
    }

    [Fact]
    public void A_random_prize_is_at_least_the_configured_minimum_and_below_the_maximum()
    {
        var economy = Open("{ 'x': { 'C': 1, 'T': 1, 'Mi': 10, 'Ma': 13 } }");

        var drawn = Enumerable.Range(0, 200).Select(_ => economy.GetTap("x").Quantity).Distinct();

        Assert.Equal([10, 11, 12], drawn.Order());
    }

    [Theory]
    [InlineData("'C': 1, 'Q': 5, 'R': 0", "Rounding")]
    [InlineData("'C': 1, 'Q': 0", "Quantity")]
    [InlineData("'C': 99, 'Q': 5", "Unknown")]
    [InlineData("'C': 1, 'T': 1, 'Mi': 5, 'Ma': 4", "Min value")]
    [InlineData("'C': 1, 'T': 2", "Formula")]
    [InlineData("'C': 'gold'", "cannot be read")]
    public void A_configured_table_of_prizes_is_ignored_completely_if_one_entry_is_invalid(
        string amount,
        string loggedError
    )
    {
        var economy = Open($"{{ 'co_03': {{ 'C': 1, 'Q': 7777 }}, 'x': {{ {amount} }} }}");

        Assert.NotEqual(7777, economy.GetTap("co_03").Quantity);
        ExpectError(loggedError);
    }

    [Fact]
    public void An_unknown_prize_identifier_gives_nothing_and_is_logged()
    {
        Assert.Equal(default, Open("{}").GetTap("co_99"));
        ExpectError("co_99");
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0)]
    [InlineData(0, 3)]
    public void New_players_get_starting_coins_once_unless_they_own_coins_or_have_played_a_match(
        int matches,
        int coinsBefore
    )
    {
        var gift = new EconomyController().GetTap("co_03").Quantity;
        AnalyticsHelper.SetGameCount(matches);
        CurrenciesController.SetCurrency(Currency.CO, coinsBefore);
        Features.StartingCurrencies.Config.TapIds = ["co_03"];

        // An error in the multipliers must not prevent the gift of starting coins.
        Open("{}", "[{");
        ExpectError("multipliers");
        Assert.Equal(
            matches == 0 && coinsBefore == 0 ? gift : coinsBefore,
            CurrenciesController.GetCurrency(Currency.CO)
        );

        CurrenciesController.SetCurrency(Currency.CO, 0);
        Open("{}");
        Assert.Equal(coinsBefore == 3 ? gift : 0, CurrenciesController.GetCurrency(Currency.CO));
    }

    static EconomyController Open(string amounts, string multipliers = "")
    {
        Features.EconomyBase.Config.CurrencyAmountJson = amounts;
        Features.EconomyMultipliers.Config.MultiplierJson = multipliers;
        var economy = new EconomyController();
        economy.OnServiceInitialize();
        return economy;
    }
}
