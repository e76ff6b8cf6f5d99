using Tolva2.Economy;
using Tolva2.Sdk;

namespace Tolva2.SeasonPass;

/// <summary>Pays what the season brings, and lets it come out of its tile.</summary>
static class SeasonPrizes
{
    /// <summary>Until a chest opens, so that its tile is seen to be ticked off.</summary>
    const float SecondsToChest = 0.5f;

    public static void Give(CurrencyAmount amount, Placement placement, Element tile) =>
        CurrenciesController.AddCurrency(
            amount,
            placement,
            hudOptions: CurrencyHudOptions.BurstParticles(
                tile.Object,
                amount.IsChest() ? SecondsToChest : 0
            )
        );
}
