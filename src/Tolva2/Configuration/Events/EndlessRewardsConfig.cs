namespace Tolva2.Configuration;

/// <summary>Settings for a weekly event: a ladder of rewards that the player takes one after the other.</summary>
[UnusedSettings(nameof(BleedingTimeInHours), Reason = "BleedingTimesInHours is used instead")]
public sealed class EndlessRewardsConfig() : EventConfig("0 0 * * 0", hours: 24), IEconomyFeature
{
    /// <summary>Reward in place of a skin if the player has all skins, as an ID in data/economy.json.</summary>
    public string TapSkinReplacement = "co_16";

    /// <summary>Rewards of each step of the ladder, as IDs in data/economy.json.</summary>
    [JsonText(typeof(string[][]))]
    public string TapsJson = """
        [
          ["co_03"],
          ["co_09", "ge_02"],
          ["ge_01"],
          ["co_13", "ge_10", "sk_03"],
          ["co_09", "ge_05", "skin_common"],
          ["co_11", "ge_08"],
          ["co_15", "ge_11", "sk_04"],
          ["co_11", "ge_06"],
          ["co_13", "ge_09"],
          ["co_17", "ge_14", "sk_06"],
          ["co_13", "ge_10", "skin_common"],
          ["co_15", "ge_11"],
          ["co_20", "ge_17", "sk_07"],
          ["co_39", "ge_13", "skin_common"],
          ["co_17", "ge_15"],
          ["co_40", "ge_19", "sk_08"],
          ["co_16", "ge_15", "skin_common"],
          ["co_18", "ge_28"],
          ["co_41", "ge_20", "sk_10"],
          ["co_18", "ge_16", "skin_common"],
          ["co_19", "ge_18", "skin_common"]
        ]
        """;

    /// <summary>Price of each step of the ladder, as an ID in data/economy.json. "rv" means waiting a few seconds.</summary>
    public string[] Sinks =
    [
        "free",
        "rv",
        "free",
        "iap_01",
        "free",
        "free",
        "iap_02",
        "free",
        "free",
        "iap_03",
        "free",
        "free",
        "iap_04",
        "free",
        "free",
        "iap_05",
        "free",
        "free",
        "iap_06",
        "free",
        "free",
    ];

    [Limits(1)]
    public int Steps = 21;
    public int BleedingTimeInHours = 0;

    string[][]? _taps;

    /// <summary>Returns <see cref="Steps"/>, or fewer if there are not enough rewards or prices.</summary>
    public int CountLadderSteps() => Math.Min(Steps, Math.Min(Taps.Length, Sinks.Length));

    IEnumerable<string> IEconomyFeature.DebugTapIds =>
        [.. Taps.SelectMany(taps => taps), TapSkinReplacement];

    IEnumerable<string> IEconomyFeature.DebugSinkIds => Sinks;

    string[][] Taps => _taps ??= Json.Parse<string[][]>(TapsJson)!;

    public override EventId GetEventId() => EventId.EndlessRewards;

    public string[] GetReward(int index) => Taps[index];

    public string GetSink(int index) => Sinks[index];
}
