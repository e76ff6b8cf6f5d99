using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Sdk;

namespace Tolva2.XPRoad;

/// <summary>Gives the player experience, but only after the experience road has become available.</summary>
public static class XPEconomyHelper
{
    /// <summary>How much land, in percent of the arena, the player must win to get experience once.</summary>
    const float PaintPercentPerReward = 5;

    static XPRoadConfig Config => FeatureManager.Configuration.XPRoad.Config;

    /// <summary>Gives the player experience for land, in percent of the arena. Returns false if the land is too little.</summary>
    /// <param name="overflow">Land that is left over, to be added in the next call. 0 if this method returns false.</param>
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

    /// <summary>Gives the player experience, and shows how much in a rising text.</summary>
    /// <param name="source">Element from which the text rises, or null for the usual place.</param>
    /// <param name="delay">Seconds until the text appears.</param>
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

    /// <summary>Gives the player experience without showing a text. Returns how much it was.</summary>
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
