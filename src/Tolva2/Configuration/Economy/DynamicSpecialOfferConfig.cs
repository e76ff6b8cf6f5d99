namespace Tolva2.Configuration;

/// <summary>Settings for an offer of a hero or skin with coins and gems. It lasts for a few minutes.</summary>
[UnusedSettings(
    nameof(Discount),
    Reason = "players get offers by waiting a few seconds, so there is no price to reduce"
)]
public sealed class DynamicSpecialOfferConfig()
    : OptionalFeatureConfig(firstTimeAppearance: 8),
        IEconomyFeature
{
    /// <summary>How much the player has to play between two offers, counted as <see cref="IntervalType"/> says.</summary>
    public int Interval = 22;

    /// <summary>What is counted before the first offer: 1 conquered countries, 2 sessions, otherwise matches.</summary>
    public int FTAType = 0;

    /// <summary>What <see cref="Interval"/> counts: 1 conquered countries, 2 sessions, otherwise matches.</summary>
    public int IntervalType = 0;

    /// <summary>How long an offer is available, in minutes.</summary>
    public int Duration = 5;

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

    /// <summary>Whether an offer can appear before the player has played a match since starting the game.</summary>
    public bool CanShowImmediately = false;

    IEnumerable<string> IEconomyFeature.DebugTapIds => Taps;
}
