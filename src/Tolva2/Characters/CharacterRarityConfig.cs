using Newtonsoft.Json;
using Tolva2.Economy;

namespace Tolva2.Characters;

/// <summary>Settings for all heroes of the same rarity: how many levels they have, and what each level costs.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class CharacterRarityConfig
{
    /// <summary>The number of cards that a level costs is rounded to a multiple of this.</summary>
    const int CardRounding = 5;

    public CharacterRarityType Rarity { get; init; }

    public int MaxLevel { get; init; }

    /// <summary>Levels that unlock another power. They cost gems; all other levels cost coins.</summary>
    public IReadOnlyList<int> EvolutionsLevels { get; init; } = [];

    public int CardsRequiredBase { get; init; } = 5;

    /// <summary>Number of cards added to CardsRequiredBase for each level that the hero has.</summary>
    public int CardsRequiredIncrement { get; init; } = 5;

    /// <summary>Id in economy.json of the base price in coins, or an empty string for 0.</summary>
    public string CoinsRequiredBaseSinkId { get; init; } = "";

    /// <summary>Id in economy.json of the coins added to the base price. Higher levels cost a multiple of them.</summary>
    public string CoinsRequiredIncrementSinkId { get; init; } = "";

    /// <summary>An exponent, despite its name. The increment in coins is multiplied by level ^ CoinsCostMultiplier.</summary>
    public float CoinsCostMultiplier { get; init; }

    /// <summary>Id in economy.json of the base price in gems, or an empty string for 0.</summary>
    public string GemsRequiredBaseSinkId { get; init; } = "";

    /// <summary>Id in economy.json of the gems added for each level that the hero has, or an empty string for 0.</summary>
    public string GemsRequiredIncrementSinkId { get; init; } = "";

    /// <summary>Returns the ids in economy.json of all amounts from which the prices of levels are calculated.</summary>
    public IEnumerable<string> GetCurrencySinkIds() =>
        new[]
        {
            CoinsRequiredBaseSinkId,
            CoinsRequiredIncrementSinkId,
            GemsRequiredBaseSinkId,
            GemsRequiredIncrementSinkId,
        }.Where(id => id != "");

    /// <summary>Returns how many cards it costs to get from this level to the next one.</summary>
    public int GetCardRequirement(int level) =>
        EconomyController.Round(CardsRequiredBase + level * CardsRequiredIncrement, CardRounding);

    /// <summary>Returns how many coins or gems it costs to get from this level to the next one, besides the cards.</summary>
    public CurrencyAmount GetPrice(int level) =>
        EvolutionsLevels.Contains(level + 1)
            ? new(
                Currency.GE,
                GetCurrencySinkQuantity(GemsRequiredBaseSinkId)
                    + level * GetCurrencySinkQuantity(GemsRequiredIncrementSinkId)
            )
            : new(
                Currency.CO,
                (int)
                    MathF.Ceiling(
                        GetCurrencySinkQuantity(CoinsRequiredBaseSinkId)
                            + GetCurrencySinkQuantity(CoinsRequiredIncrementSinkId)
                                * MathF.Pow(level, CoinsCostMultiplier)
                    )
            );

    /// <summary>Returns the hero's level that unlocks a power, or 0 for the first power, which is never locked.</summary>
    public int GetPowerUnlockLevel(int powerIndex) =>
        powerIndex == 0 ? 0 : EvolutionsLevels[powerIndex - 1];

    /// <summary>
    /// Returns the level of a power for a hero of the given level, or 0 if the power is still locked. Only the power that was
    /// unlocked last gains levels.
    /// </summary>
    public int GetPowerLevel(int powerIndex, int characterLevel)
    {
        var begin = powerIndex == 0 ? 1 : EvolutionsLevels[powerIndex - 1];
        var end = powerIndex < EvolutionsLevels.Count ? EvolutionsLevels[powerIndex] - 1 : MaxLevel;
        return Math.Max(0, Math.Min(characterLevel, end) - begin + 1);
    }

    static int GetCurrencySinkQuantity(string sinkId) =>
        sinkId == "" ? 0 : ServiceController.Get<EconomyController>().GetSink(sinkId).Quantity;
}
