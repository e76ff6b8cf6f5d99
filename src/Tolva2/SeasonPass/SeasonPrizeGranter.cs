using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>Gives the player rewards of the season, and starts their animation.</summary>
static class SeasonPrizeGranter
{
    /// <summary>Seconds until a claimed chest opens, so that the player first sees the check mark on its tile.</summary>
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
