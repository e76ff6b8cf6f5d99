using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolva2.Configuration;

/// <summary>The prizes on the way of a match.</summary>
[SameLength(nameof(RouletteChances), nameof(RouletteTaps))]
[UnusedSettings(
    nameof(PaintMultiplierRVIncluded),
    Reason = "prizes and paint are multiplied one or the other"
)]
public sealed class GameplayMilestonesConfig()
    : OptionalFeatureConfig(firstTimeAppearance: 3),
        IEconomyFeature
{
    /// <summary>As a share of the bar, like every place on it.</summary>
    [Limits(0, 1)]
    public float MinDistanceBetweenPrizes = 0.1f;

    /// <summary>What prizes are drawn from.</summary>
    [JsonText(typeof(GameplayMilestonesPrizeConfigList))]
    public string PrizesJsonV2 = """
        {
          "Prizes": [
            { "Tap": "co_03", "Type": "Currency", "Weight": 20, "Range": { "x": 0.05, "y": 0.35 } },
            { "Tap": "ge_01", "Type": "Currency", "Weight": 10, "Range": { "x": 0.35, "y": 0.65 } },
            { "Tap": "sk_01", "Type": "Currency", "Weight": 1, "Range": { "x": 0.65, "y": 0.95 } },
            { "Tap": "Roulette", "Type": "Roulette", "Weight": 15, "Range": { "x": 0.05, "y": 1 } },
            { "Tap": "chest_01", "Type": "Currency", "Weight": 4, "Range": { "x": 0.15, "y": 0.45 } },
            { "Tap": "chest_02", "Type": "Currency", "Weight": 3, "Range": { "x": 0.45, "y": 0.75 } },
            { "Tap": "chest_03", "Type": "Currency", "Weight": 2, "Range": { "x": 0.75, "y": 1 } },
            { "Tap": "BonusGame", "Type": "BonusGame", "Weight": 100, "Range": { "x": 1, "y": 1 } },
            { "Tap": "Fever", "Type": "Powerup", "Weight": 10, "Range": { "x": 0.5, "y": 0.9 } },
            { "Tap": "EagleEye", "Type": "Powerup", "Weight": 10, "Range": { "x": 0.5, "y": 0.9 } },
            { "Tap": "Defend", "Type": "Powerup", "Weight": 10, "Range": { "x": 0.5, "y": 0.9 } }
          ]
        }
        """;

    [Limits(1)]
    public int MinPrizes = 2;

    [Limits(1)]
    public int MaxPrizes = 5;

    /// <summary>The prizes of the first matches that have any; without these, theirs are drawn as well.</summary>
    [JsonText(typeof(PredefinedPrizeConfigList[]), CanBeEmpty = true)]
    public string PredefinedPrizesV2Json = """
        [
          { "Prizes": [
            { "Tap": "co_03", "Position": 0.05 },
            { "IsRoulette": true, "Position": 0.35 }
          ] },
          { "Prizes": [
            { "Tap": "ge_01", "Position": 0.35 },
            { "IsRoulette": true, "Position": 0.55 },
            { "IsBonusGame": true, "Position": 1 }
          ] },
          { "Prizes": [
            { "PowerupName": "Defend", "Position": 0.05 },
            { "PowerupName": "Fever", "Position": 0.25 }
          ] }
        ]
        """;

    /// <summary>The gauge at the level end, in the order of its segments.</summary>
    [Limits(1)]
    public float[] RvMultipliers = [2, 3, 4, 3, 2];

    /// <summary>Where the prizes are fewer coins than this, and nothing else, the gauge does not come.</summary>
    public int LeastCoinsToMultiply = 50;

    public int[] RouletteChances = [45, 4, 25, 10, 15, 0];
    public string[] RouletteTaps = ["co_26", "ge_03", "co_27", "ge_03", "co_28", "sk_01"];
    public bool IncludeBonusGame = true;
    public bool PaintMultiplierRVIncluded = false;

    /// <summary>Reads the few rows token by token: what maps them to types would stay in memory, a hundred times their size.</summary>
    internal IEnumerable<GameplayMilestonesPrizeConfig> ParsePrizes()
    {
        return Find(JToken.Parse(PrizesJsonV2), "Prizes")!
            .Select(row => new GameplayMilestonesPrizeConfig
            {
                Tap = (string?)Find(row, "Tap") ?? "",
                Type = (string?)Find(row, "Type") ?? "",
                Weight = (int?)Find(row, "Weight") ?? 0,
                Range = new(
                    (float?)Find(Find(row, "Range"), "x") ?? 0,
                    (float?)Find(Find(row, "Range"), "y") ?? 0
                ),
            });

        static JToken? Find(JToken? row, string name) =>
            (row as JObject)?.GetValue(name, StringComparison.OrdinalIgnoreCase);
    }

    IEnumerable<string> IEconomyFeature.DebugTapIds =>
        [
            .. ParsePrizes().Where(prize => prize.Type == "Currency").Select(prize => prize.Tap),
            .. JToken
                .Parse(PredefinedPrizesV2Json)
                .SelectTokens("$[*].Prizes[*].Tap")
                .Select(tap => (string?)tap)
                .OfType<string>()
                .Where(tap => tap != ""),
            .. RouletteTaps,
        ];
}

public sealed class GameplayMilestonesPrizeConfigList
{
    [JsonRequired, MinLength(1)]
    public GameplayMilestonesPrizeConfig[] Prizes = [];
}

/// <summary>The prizes of one match.</summary>
public sealed class PredefinedPrizeConfigList
{
    public PredefinedPrizeConfig[] Prizes = [];
}

public sealed class PredefinedPrizeConfig
{
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public string Tap = "";

    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public string PowerupName = "";
    public bool IsRoulette;
    public bool IsBonusGame;

    [Limits(0, 1)]
    public float Position;
}

public sealed class GameplayMilestonesPrizeConfig
{
    /// <summary>The economy's name of a currency prize; the name of a power-up.</summary>
    public string Tap = "";

    /// <summary>Currency, Roulette, BonusGame or Powerup.</summary>
    public string Type = "";
    public int Weight;

    public Vector2 Range;
}
