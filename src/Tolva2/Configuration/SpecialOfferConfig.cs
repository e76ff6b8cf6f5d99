namespace Tolva2.Configuration;

/// <summary>A bundle that is offered for a short time.</summary>
[UnusedSettings(nameof(Discount), Reason = "an offer has no price that could be lower")]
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

    /// <summary>Matches between two offers.</summary>
    public int GameInterval = 22;
    public string[] Skins = OfferedSkins;

    /// <summary>In minutes.</summary>
    public int Duration = 10;

    /// <summary>Where 1 is the whole price.</summary>
    [Limits(0, 1)]
    public float Discount = 0.75f;
    public string[] Taps = ["co_35", "ge_17"];

    IEnumerable<string> IEconomyFeature.DebugTapIds => Taps;
}
