using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolva2.Configuration;

/// <summary>Settings for the prizes that the player wins during a match by owning certain shares of the arena.</summary>
[SameLength(nameof(RouletteChances), nameof(RouletteTaps))]
[UnusedSettings(
    nameof(PaintMultiplierRVIncluded),
    Reason = "the player can multiply either prizes or paint, never both"
)]
public sealed class GameplayMilestonesConfig()
    : OptionalFeatureConfig(firstTimeAppearance: 3),
        IEconomyFeature
{
    /// <summary>Smallest distance between two prizes on the progress bar, as a fraction of the bar's length.</summary>
    [Limits(0, 1)]
    public float MinDistanceBetweenPrizes = 0.1f;

    /// <summary>The prizes from which those of a match are picked at random.</summary>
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

    /// <summary>Fixed prizes for the first matches with prizes, one entry per match. After that, they are random.</summary>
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

    /// <summary>Factors by which the player can multiply the prizes after a match. A moving needle picks one.</summary>
    [Limits(1)]
    public float[] RvMultipliers = [2, 3, 4, 3, 2];

    /// <summary>Fewest coins that can be multiplied. If the player has won anything else, there is no limit.</summary>
    public int LeastCoinsToMultiply = 50;

    /// <summary>How likely each entry of <see cref="RouletteTaps"/> is, relative to the others.</summary>
    public int[] RouletteChances = [45, 4, 25, 10, 15, 0];

    /// <summary>What a secret prize can turn out to be after the match, as IDs in data/economy.json.</summary>
    public string[] RouletteTaps = ["co_26", "ge_03", "co_27", "ge_03", "co_28", "sk_01"];
    public bool IncludeBonusGame = true;
    public bool PaintMultiplierRVIncluded = false;

    /// <summary>Reads <see cref="PrizesJsonV2"/> without a serializer, which would keep much more data in memory.</summary>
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
    /// <summary>What the player wins: an ID in data/economy.json, or the name of a power-up.</summary>
    public string Tap = "";

    /// <summary>Kind of prize: Currency, Powerup, BonusGame, or Roulette for a secret prize.</summary>
    public string Type = "";

    /// <summary>How often this prize is picked, relative to the other prizes.</summary>
    public int Weight;

    /// <summary>Smallest (X) and largest (Y) share of the arena at which the prize is placed, from 0 to 1.</summary>
    public Vector2 Range;
}
