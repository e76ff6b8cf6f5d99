using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Sells the golden shield, and takes it back from who owns the world: it would keep rivals away who are all that is left to play for.
/// </summary>
public static class GoldenShieldPurchase
{
    public static bool IsOpen =>
        FeatureManager.Configuration.GoldenShield.IsEnabled
        && !WorldController.IsInWorldCompletedMode;

    /// <summary>Rivals who have lost all take a country of the player's from now on, and the world cannot be completed.</summary>
    public static bool IsShieldNeededToCompleteWorld =>
        IsOpen
        && !Shield.IsGoldenShieldActive
        && !ServiceController.Get<WorldSimulationController>().IsAnyCountryUnoccupied;

    public static CurrencyAmount Price =>
        ServiceController
            .Get<EconomyController>()
            .GetSink(FeatureManager.Configuration.GoldenShield.Config.Sink);

    static WorldGoldenShieldController Shield =>
        ServiceController.Get<WorldGoldenShieldController>();

    /// <summary>To a player who can pay it. It protects him from now on.</summary>
    public static void BuyAndActivate()
    {
        CurrenciesController.SpendCurrency(Price, Placement.golden_shield);
        Shield.SetActivated(isActivated: true, silently: true);
    }

    /// <summary>Pays for the time that is left.</summary>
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
