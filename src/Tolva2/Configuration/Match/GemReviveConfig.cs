namespace Tolva2.Configuration;

/// <summary>Settings for reviving: after dying, the player can pay to continue the match.</summary>
[UnusedSettings(
    nameof(IsEnabled),
    nameof(BaseGemCost),
    nameof(GemCostMultiplier),
    nameof(CapReviveCostAt),
    nameof(UseArrayCost),
    nameof(ArrayCost),
    nameof(RVAsFallback),
    Reason = "reviving is always on, and FirstReviveSink and SecondPlusReviveSink contain the prices"
)]
public sealed class GemReviveConfig : OptionalFeatureConfig, IEconomyFeature
{
    public int BaseGemCost = 30;
    public int GemCostMultiplier = 2;
    public int CapReviveCostAt = 5;
    public bool UseArrayCost = false;
    public int[] ArrayCost = [30, 45, 60, 75, 90];
    public bool RVAsFallback = false;

    /// <summary>Price of the first revive in gems, if the player cannot pay by waiting a few seconds or with a ticket.</summary>
    public int FirstReviveCost = 15;

    /// <summary>Whether players with too few gems are only offered packs from <see cref="MinimumGemPack"/> on.</summary>
    public bool CapMinimumGemPack = false;
    public string MinimumGemPack = "gems_small";

    /// <summary>Whether the price is shown below the popup instead of inside it.</summary>
    public bool ButtonsLayoutB = false;

    /// <summary>Price of the first revive in a match, as an ID in data/economy.json. "rv" means waiting a few seconds.</summary>
    public string FirstReviveSink = "rv";
    public string SecondPlusReviveSink = "ge_25";

    IEnumerable<string> IEconomyFeature.DebugSinkIds => [FirstReviveSink, SecondPlusReviveSink];
}
