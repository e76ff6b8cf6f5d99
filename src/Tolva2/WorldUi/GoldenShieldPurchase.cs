using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Sells the golden shield, which protects the player's countries from opponents for a few days. The shield ends when the player
/// owns the whole world: it would keep new opponents away, and nothing would be left to conquer.
/// </summary>
public static class GoldenShieldPurchase
{
    public static bool IsOpen =>
        FeatureManager.Configuration.GoldenShield.IsEnabled
        && !WorldController.IsInWorldCompletedMode;

    public static CurrencyAmount Price =>
        ServiceController
            .Get<EconomyController>()
            .GetSink(FeatureManager.Configuration.GoldenShield.Config.Sink);

    static WorldGoldenShieldController Shield =>
        ServiceController.Get<WorldGoldenShieldController>();

    /// <summary>Buys and activates the shield, if the player can pay the <see cref="Price"/>.</summary>
    public static void BuyAndActivate()
    {
        if (CurrenciesController.SpendCurrency(Price, Placement.golden_shield))
            Shield.SetActivated(isActivated: true, silently: true);
    }

    /// <summary>Ends the shield, and refunds a share of its price for the time that was left.</summary>
    public static void DeactivateAndRefund()
    {
        if (!Shield.IsGoldenShieldActive)
            return;
        var (price, left) = (Price, Shield.MissingTime / WorldGoldenShieldController.Duration);
        CurrenciesController.AddCurrency(
            price.Currency,
            Maths.Round(price.Quantity * (float)left),
            Placement.golden_shield
        );
        Shield.SetActivated(isActivated: false, silently: true);
    }
}
