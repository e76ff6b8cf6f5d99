using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>Pays what the season brings, and lets it come out of its tile.</summary>
static class SeasonPrizes
{
    /// <summary>Until a chest opens, so that its tile is seen to be ticked off.</summary>
    public const float ChestOpeningDelay = 0.5f;

    public static void GrantPrize(CurrencyAmount amount, Placement placement, Element flightSource)
    {
        var delay = amount.IsChest() ? ChestOpeningDelay : 0;
        CurrenciesController.AddCurrency(
            amount,
            placement,
            hudOptions: CurrencyHudOptions.BurstParticles(flightSource.Object, delay)
        );
        if (amount.IsChest())
            ChestIcon.PrepareForChestOpening(UiKit.GetCurrencyIcon(amount), flightSource, delay);
    }
}
