using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Sdk;

namespace Tolva2.XPRoad;

/// <summary>Pays experience. Before the road is open there is none.</summary>
public static class XPEconomyHelper
{
    /// <summary>Of the arena, in percent.</summary>
    const float PaintPerReward = 5;

    static XPRoadConfig Config => FeatureManager.Configuration.XPRoad.Config;

    /// <summary>Pays for land by whole portions.</summary>
    /// <param name="overflow">What is left of it for the next time.</param>
    public static bool TryAddPaintCollectedXP(float paintCollected, out float overflow)
    {
        overflow = 0;
        if (!XPRoadController.IsEnabled || paintCollected < PaintPerReward)
            return false;
        overflow = paintCollected % PaintPerReward;
        var portions = (int)(paintCollected / PaintPerReward);
        Add(Resolve(Config.PaintTap) * portions, Placement.gameplay);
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
            Add(Resolve(economyPlacementId), placement, source, delay);
    }

    /// <summary>Without a word.</summary>
    public static void TryAddGenericXPSilently(string economyPlacementId, Placement placement)
    {
        if (XPRoadController.IsEnabled)
            CurrenciesController.AddCurrency(Resolve(economyPlacementId), placement);
    }

    /// <summary>Tells of what was paid without a word.</summary>
    /// <param name="source">Where it is seen to rise.</param>
    public static void ShowGenericXP(string economyPlacementId, Element source)
    {
        if (XPRoadController.IsEnabled)
            Show(Resolve(economyPlacementId), source);
    }

    static CurrencyAmount Resolve(string id) =>
        ServiceController.Get<EconomyController>().GetTap(id);

    static void Add(
        CurrencyAmount amount,
        Placement placement,
        Element? source = null,
        float delay = 0
    )
    {
        CurrenciesController.AddCurrency(amount, placement);
        Show(amount, source, delay);
    }

    static void Show(CurrencyAmount amount, Element? source, float delay = 0) =>
        ServiceController
            .TryGet<FlyingTextController>()
            ?.ShowText(
                new(GameplayFlyingTextType.XP, amount.Quantity, Colour.White, delay, Origin: source)
            );
}
