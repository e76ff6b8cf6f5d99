namespace Tolva2.Configuration;

/// <summary>The shop: what is free, and what each pack holds.</summary>
[SameLength(nameof(ConvertTaps), nameof(ConvertSinks))]
[SameLength(nameof(SkipitsIAPTaps), nameof(SkipitsRestInMinutes))]
[SameLength(nameof(GemsIAPTaps), nameof(GemsRestInMinutes))]
public sealed class IAPStoreConfig : OptionalFeatureConfig, IEconomyFeature
{
    public int FreeGemsCooldownInMinutes = 120;
    public int FreeCoinsCooldownInMinutes = 180;
    public string Free01Tap = "ge_01";
    public string Free02Tap = "chest_01";

    /// <summary>Coins, and below them their price in gems.</summary>
    public string[] ConvertTaps = ["co_29", "co_34", "co_35", "co_36"];
    public string[] ConvertSinks = ["ge_06", "ge_26", "ge_18", "ge_27"];
    public string[] SkipitsIAPTaps = ["sk_02", "sk_05", "sk_07", "sk_09"];
    public string[] GemsIAPTaps = ["ge_09", "ge_17", "ge_21", "ge_22"];

    /// <summary>A pack that was taken comes back after so long.</summary>
    public int[] SkipitsRestInMinutes = [8 * 60, 24 * 60, 3 * 24 * 60, 7 * 24 * 60];
    public int[] GemsRestInMinutes = [20 * 60, 3 * 24 * 60, 7 * 24 * 60, 14 * 24 * 60];

    IEnumerable<string> IEconomyFeature.DebugTapIds =>
        [Free01Tap, Free02Tap, .. ConvertTaps, .. SkipitsIAPTaps, .. GemsIAPTaps];

    IEnumerable<string> IEconomyFeature.DebugSinkIds => ConvertSinks;
}
