namespace Tolva2.Configuration;

/// <summary>A bundle that is put together each time, and offered for a short time.</summary>
[UnusedSettings(nameof(Discount), Reason = "an offer has no price that could be lower")]
public sealed class DynamicSpecialOfferConfig()
    : OptionalFeatureConfig(firstTimeAppearance: 8),
        IEconomyFeature
{
    /// <summary>How much must be counted between two offers.</summary>
    public int Interval = 22;

    /// <summary>What the first appearance counts: 1 conquered countries, 2 sessions, else matches.</summary>
    public int FTAType = 0;

    /// <summary>What the interval counts, in the same way.</summary>
    public int IntervalType = 0;

    /// <summary>In minutes.</summary>
    public int Duration = 5;

    /// <summary>Where 1 is the whole price.</summary>
    [Limits(0, 1)]
    public float Discount = 0.75f;
    public string EconomyPlacementId = "dso_01";
    public string[] Skins = SpecialOfferConfig.OfferedSkins;
    public string[] CharacterIds =
    [
        "sandy_char",
        "bunbun_char",
        "hornix_char",
        "squiddo_char",
        "paws_char",
        "spike_char",
    ];
    public string[] Taps = ["co_35", "ge_17"];

    /// <summary>Also before the first match of a launch.</summary>
    public bool CanShowImmediately = false;

    IEnumerable<string> IEconomyFeature.DebugTapIds => Taps;
}
