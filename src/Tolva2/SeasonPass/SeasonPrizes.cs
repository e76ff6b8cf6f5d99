using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>Pays what the season brings, and lets it come out of its tile.</summary>
static class SeasonPrizes
{
    /// <summary>Until a chest opens, so that its tile is seen to be ticked off.</summary>
    public const float SecondsToChest = 0.5f;

    public static void Give(CurrencyAmount amount, Placement placement, Element tile)
    {
        var delay = amount.IsChest() ? SecondsToChest : 0;
        CurrenciesController.AddCurrency(
            amount,
            placement,
            hudOptions: CurrencyHudOptions.BurstParticles(tile.Object, delay)
        );
        if (amount.IsChest())
            ChestIcon.PrepareForChestOpening(Kit.GetCurrencyIcon(amount), tile, delay);
    }
}
