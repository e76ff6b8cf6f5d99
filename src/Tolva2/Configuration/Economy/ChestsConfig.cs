namespace Tolva2.Configuration;

/// <summary>Contents of chests with coins (01), with gems (02) and with a skin (03), as IDs in data/economy.json.</summary>
public sealed class ChestsConfig : OptionalFeatureConfig, IEconomyFeature
{
    public string[] Chest01Taps = ["co_44"];
    public string[] Chest02Taps = ["co_44", "ge_29"];
    public string[] Chest03Taps = ["co_44", "ge_29", "skin_special"];

    IEnumerable<string> IEconomyFeature.DebugTapIds =>
        [.. Chest01Taps, .. Chest02Taps, .. Chest03Taps];
}
