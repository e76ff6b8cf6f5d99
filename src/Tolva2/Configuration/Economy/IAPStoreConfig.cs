namespace Tolva2.Configuration;

/// <summary>Settings for the shop: free gifts, and packs of coins, gems and tickets.</summary>
[SameLength(nameof(ConvertTaps), nameof(ConvertSinks))]
[SameLength(nameof(SkipitsIAPTaps), nameof(SkipitsRestInMinutes))]
[SameLength(nameof(GemsIAPTaps), nameof(GemsRestInMinutes))]
public sealed class IAPStoreConfig : OptionalFeatureConfig, IEconomyFeature
{
    public int FreeGemsCooldownInMinutes = 120;
    public int FreeCoinsCooldownInMinutes = 180;

    /// <summary>Gift that the player can take without paying, as an ID in data/economy.json.</summary>
    public string Free01Tap = "ge_01";

    /// <summary>Gift for waiting a few seconds, as an ID in data/economy.json.</summary>
    public string Free02Tap = "chest_01";

    /// <summary>Contents of the coin packs, as IDs in data/economy.json.</summary>
    public string[] ConvertTaps = ["co_29", "co_34", "co_35", "co_36"];

    /// <summary>Price of each coin pack in gems, as an ID in data/economy.json.</summary>
    public string[] ConvertSinks = ["ge_06", "ge_26", "ge_18", "ge_27"];

    /// <summary>Contents of the ticket packs, as IDs in data/economy.json.</summary>
    public string[] SkipitsIAPTaps = ["sk_02", "sk_05", "sk_07", "sk_09"];

    /// <summary>Contents of the gem packs, as IDs in data/economy.json.</summary>
    public string[] GemsIAPTaps = ["ge_09", "ge_17", "ge_21", "ge_22"];

    /// <summary>How long each ticket pack is unavailable after the player has taken it.</summary>
    public int[] SkipitsRestInMinutes = [8 * 60, 24 * 60, 3 * 24 * 60, 7 * 24 * 60];

    /// <summary>How long each gem pack is unavailable after the player has taken it.</summary>
    public int[] GemsRestInMinutes = [20 * 60, 3 * 24 * 60, 7 * 24 * 60, 14 * 24 * 60];

    IEnumerable<string> IEconomyFeature.DebugTapIds =>
        [Free01Tap, Free02Tap, .. ConvertTaps, .. SkipitsIAPTaps, .. GemsIAPTaps];

    IEnumerable<string> IEconomyFeature.DebugSinkIds => ConvertSinks;
}
