using System.ComponentModel.DataAnnotations;

namespace Tolva2.Configuration;

/// <summary>Settings for the season road, a row of rewards each month. Missions bring the shells to move along it.</summary>
public sealed class SeasonPassConfig() : OptionalFeatureConfig(isEnabled: false), IEconomyFeature
{
    const string CardReward = "cards_";

    public int CountriesCompletionBeforeUnlock = 2;

    /// <summary>Days at the beginning of a month on which the game does not yet introduce the season to the player.</summary>
    [Limits(0, 27)]
    public int SeasonStartsDaysAfter = 0;

    /// <summary>How many days before the end of a month the season of the next month starts.</summary>
    [Limits(0, 27)]
    public int SeasonEndsDaysBefore = 3;

    /// <summary>
    /// Two rewards for each milestone, as IDs in data/economy.json or cards such as "cards_epic_30". The very last one is
    /// replaced by <see cref="MainRewardPerSeason"/>.
    /// </summary>
    [JsonText(typeof(string[][]))]
    public string MilestoneRewardsJson = """
        [
          ["co_13", "ge_04"],
          ["co_13", "chest_rare"],
          ["chest_common", "co_19"],
          ["co_14", "ge_06"],
          ["co_13", "co_63"],
          ["chest_common", "co_18"],
          ["co_13", "ge_06"],
          ["co_14", "chest_epic"],
          ["ge_04", "co_18"],
          ["co_13", "sk_01"],
          ["co_14", "co_63"],
          ["chest_common", "co_18"],
          ["co_13", "ge_06"],
          ["co_13", "co_63"],
          ["chest_common", "cards_rare_20"],
          ["co_16", "ge_06"],
          ["co_13", "co_18"],
          ["ge_04", "co_63"],
          ["co_14", "ge_06"],
          ["co_13", "co_63"],
          ["chest_common", "cards_epic_20"],
          ["co_13", "sk_01"],
          ["co_16", "co_19"],
          ["cards_common_20", "co_63"],
          ["co_13", "ge_08"],
          ["co_14", "co_18"],
          ["ge_04", "chest_rare"],
          ["co_13", "ge_08"],
          ["co_14", "co_19"],
          ["chest_common", "co_63"],
          ["co_14", "ge_08"],
          ["co_16", "co_18"],
          ["cards_common_20", "chest_epic"],
          ["co_13", "sk_11"],
          ["co_16", "co_19"],
          ["ge_06", "co_63"],
          ["co_13", "ge_09"],
          ["co_14", "co_18"],
          ["chest_common", "cards_epic_30"],
          ["co_16", "ge_09"],
          ["co_14", "co_19"],
          ["cards_common_20", "co_18"],
          ["co_13", "ge_10"],
          ["co_16", "co_19"],
          ["ge_06", "chest_epic"],
          ["co_14", "ge_32"],
          ["co_16", "co_20"],
          ["chest_common", "co_36"],
          ["co_14", "ge_45"],
          ["co_16", "co_21"],
          ["ge_06", "main_reward"]
        ]
        """;

    /// <summary>Last reward of the road for each month from January on, as an ID in data/economy.json.</summary>
    [Length(12, 12)]
    public string[] MainRewardPerSeason = [.. Enumerable.Repeat("chest_legendary", 12)];

    /// <summary>Shells from one milestone to the next, for the first milestones. A formula decides about later ones.</summary>
    public int[] MilestoneRequirements = [10, 30, 30];

    /// <summary>
    /// Part of the formula for the shells that a milestone takes: base + increment * (milestone - 1) ^ exponent.
    /// </summary>
    public int MilestoneRequiredBase = 40;
    public float MilestoneRequiredIncrement = 0.03f;
    public float MilestoneRequiredExponent = 2.45f;

    /// <summary>The number of shells from one milestone to the next is rounded to a multiple of this.</summary>
    [Limits(1)]
    public int MilestoneRound = 10;

    /// <summary>Shells for each step after the last milestone. These steps never end, and bring experience.</summary>
    [Limits(1)]
    public int StarsResourcesRequired = 100;

    /// <summary>Experience for each shell that the player gets after the last milestone.</summary>
    public float StarsToRewardMulti = 1;

    /// <summary>Goals of each mission for a day, a week and half a season. 0 means that there is no such mission.</summary>
    [JsonText(typeof(Dictionary<string, int[]>))]
    public string MissionsRequirements = """
        {
          "m01": [15, 150, 370],
          "m02": [9, 130, 280],
          "m03": [4, 35, 90],
          "m04": [3, 30, 80],
          "m05": [7, 0, 0],
          "m06": [7, 0, 0],
          "m07": [30, 300, 1000],
          "m08": [20, 200, 700],
          "m09": [3, 40, 100],
          "m10": [2, 25, 60],
          "m11": [15, 0, 0],
          "m12": [15, 0, 0],
          "m13": [2, 10, 30],
          "m14": [60, 900, 2200],
          "m15": [55, 700, 1700],
          "m16": [0, 160, 320],
          "m17": [0, 0, 230],
          "m18": [0, 0, 1],
          "m19": [5, 60, 140],
          "m20": [2, 30, 65],
          "m21": [2, 20, 45],
          "m22": [330, 3000, 10600],
          "m23": [240, 2000, 8000],
          "m24": [200, 1600, 6500],
          "m25": [100, 800, 3300],
          "m26": [20, 170, 500],
          "m27": [15, 130, 380],
          "m28": [6, 0, 0],
          "m29": [10, 100, 250],
          "m30": [8, 60, 150]
        }
        """;

    /// <summary>Fewest and most shells for a daily mission, and the step between possible rewards.</summary>
    [Length(3, 3)]
    public int[] DailyMissionReward = [10, 30, 10];

    /// <summary>Fewest and most shells for a weekly mission, and the step between possible rewards.</summary>
    [Length(3, 3)]
    public int[] WeeklyMissionReward = [40, 60, 10];

    /// <summary>Fewest and most shells for a mission of half a season, and the step between possible rewards.</summary>
    [Length(3, 3)]
    public int[] SeasonMissionReward = [100, 200, 50];

    /// <summary>Factor by which the player can multiply rewards of missions by waiting a few seconds.</summary>
    [Limits(1)]
    public int MultiplyMissionReward = 2;

    /// <summary>Gifts for seven days, as IDs in data/economy.json. After the seventh, they start again.</summary>
    [MinLength(7)]
    public string[] DailyBonus =
    [
        "co_13",
        "ge_02",
        "co_14",
        "ge_04",
        "co_16",
        "chest_common",
        "chest_rare",
    ];

    IEnumerable<string> IEconomyFeature.DebugTapIds =>
        [
            .. DailyBonus,
            .. MainRewardPerSeason,
            .. Json.Parse<string[][]>(MilestoneRewardsJson)!
                .SelectMany(rewards => rewards)
                .SkipLast(1)
                .Where(id => !id.StartsWith(CardReward, StringComparison.Ordinal)),
        ];
}
