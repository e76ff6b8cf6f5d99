namespace Tolva2.Configuration;

/// <summary>Settings for an offer of a skin with coins and gems. <see cref="DynamicSpecialOfferConfig"/> replaces it.</summary>
[UnusedSettings(
    nameof(Discount),
    Reason = "players get offers by waiting a few seconds, so there is no price to reduce"
)]
public sealed class SpecialOfferConfig()
    : OptionalFeatureConfig(firstTimeAppearance: 8),
        IEconomyFeature
{
    internal static readonly string[] OfferedSkins =
    [
        "DINO",
        "ASTRONAUT",
        "SHARK",
        "UNICORN",
        "WIZARD",
        "ROBOT",
        "VIKING",
        "MUMMY",
        "IMP",
    ];

    /// <summary>How many matches the player has to play between two offers.</summary>
    public int GameInterval = 22;
    public string[] Skins = OfferedSkins;

    /// <summary>How long an offer is available, in minutes.</summary>
    public int Duration = 10;

    [Limits(0, 1)]
    public float Discount = 0.75f;
    public string[] Taps = ["co_35", "ge_17"];

    IEnumerable<string> IEconomyFeature.DebugTapIds => Taps;
}
