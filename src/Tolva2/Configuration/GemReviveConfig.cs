namespace Tolva2.Configuration;

/// <summary>What a second chance costs.</summary>
[UnusedSettings(
    nameof(BaseGemCost),
    nameof(GemCostMultiplier),
    nameof(CapReviveCostAt),
    nameof(UseArrayCost),
    nameof(ArrayCost),
    nameof(RVAsFallback),
    Reason = "the two sinks say what a second chance costs"
)]
public sealed class GemReviveConfig : OptionalFeatureConfig, IEconomyFeature
{
    public int BaseGemCost = 30;
    public int GemCostMultiplier = 2;
    public int CapReviveCostAt = 5;
    public bool UseArrayCost = false;
    public int[] ArrayCost = [30, 45, 60, 75, 90];
    public bool RVAsFallback = false;

    /// <summary>In gems, where neither a break nor a ticket can pay for the first.</summary>
    public int FirstReviveCost = 15;

    /// <summary>Who has too few gems is offered no smaller pack than the one below.</summary>
    public bool CapMinimumGemPack = false;
    public string MinimumGemPack = "gems_small";

    /// <summary>The price stands below the card.</summary>
    public bool ButtonsLayoutB = false;
    public string FirstReviveSink = "rv";
    public string SecondPlusReviveSink = "ge_25";

    IEnumerable<string> IEconomyFeature.DebugSinkIds => [FirstReviveSink, SecondPlusReviveSink];
}
