namespace Tolva2.Configuration;

/// <summary>What lies in a chest of coins, of gems and of skins.</summary>
public sealed class ChestsConfig : OptionalFeatureConfig, IEconomyFeature
{
    public string[] Chest01Taps = ["co_44"];
    public string[] Chest02Taps = ["co_44", "ge_29"];
    public string[] Chest03Taps = ["co_44", "ge_29", "skin_special"];

    IEnumerable<string> IEconomyFeature.DebugTapIds =>
        [.. Chest01Taps, .. Chest02Taps, .. Chest03Taps];
}
