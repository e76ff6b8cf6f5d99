using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Sdk;

namespace Tolva2.XPRoad;

/// <summary>Pays experience. Before the road is open there is none.</summary>
public static class XPEconomyHelper
{
    /// <summary>Of the arena, in percent.</summary>
    const float PaintPercentPerReward = 5;

    static XPRoadConfig Config => FeatureManager.Configuration.XPRoad.Config;

    /// <summary>Pays for land by whole portions.</summary>
    /// <param name="overflow">What is left of it for the next time.</param>
    public static bool TryAddPaintCollectedXP(float paintCollected, out float overflow)
    {
        overflow = 0;
        if (!XPRoadController.IsEnabled || paintCollected < PaintPercentPerReward)
            return false;
        overflow = paintCollected % PaintPercentPerReward;
        var portions = (int)(paintCollected / PaintPercentPerReward);
        Add(GetExperienceAmount(Config.PaintTap) * portions, Placement.gameplay);
        return true;
    }

    /// <param name="source">Where it is seen to rise; the usual place without one.</param>
    /// <param name="delay">Seconds until it is seen.</param>
    public static void TryAddGenericXP(
        string economyPlacementId,
        Placement placement,
        Element? source = null,
        float delay = 0
    )
    {
        if (XPRoadController.IsEnabled)
            Add(GetExperienceAmount(economyPlacementId), placement, source, delay);
    }

    /// <summary>Without a word; answers how much it was.</summary>
    public static int TryAddGenericXPSilently(string economyPlacementId, Placement placement)
    {
        if (!XPRoadController.IsEnabled)
            return 0;
        var amount = GetExperienceAmount(economyPlacementId);
        CurrenciesController.AddCurrency(amount, placement);
        return amount.Quantity;
    }

    static CurrencyAmount GetExperienceAmount(string currencyAmountId) =>
        ServiceController.Get<EconomyController>().GetTap(currencyAmountId);

    static void Add(
        CurrencyAmount amount,
        Placement placement,
        Element? source = null,
        float delay = 0
    )
    {
        CurrenciesController.AddCurrency(amount, placement);
        FlyingTextController.ShowExperienceGain(amount.Quantity, source, delay);
    }
}
