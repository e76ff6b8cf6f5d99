using Newtonsoft.Json;
using Tolva2.Economy;

namespace Tolva2.Characters;

/// <summary>How all characters of a rarity grow, and what that costs.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class CharacterRarityConfig
{
    /// <summary>Cards are asked for in multiples of this.</summary>
    const int CardRounding = 5;

    public CharacterRarityType Rarity { get; init; }

    public int MaxLevel { get; init; }

    /// <summary>Each of these levels brings a power and costs gems, where others cost coins.</summary>
    public IReadOnlyList<int> EvolutionsLevels { get; init; } = [];

    public int CardsRequiredBase { get; init; } = 5;

    /// <summary>Added for each level that the character has.</summary>
    public int CardsRequiredIncrement { get; init; } = 5;

    /// <summary>Identifiers of the economy, as the next ones are.</summary>
    public string CoinsRequiredBaseSinkId { get; init; } = "";

    public string CoinsRequiredIncrementSinkId { get; init; } = "";

    /// <summary>The power to which the level is raised, before it multiplies the increment.</summary>
    public float CoinsCostMultiplier { get; init; }

    public string GemsRequiredBaseSinkId { get; init; } = "";

    public string GemsRequiredIncrementSinkId { get; init; } = "";

    /// <summary>All identifiers of the economy by which its levels are paid.</summary>
    public IEnumerable<string> GetCurrencySinkIds() =>
        new[]
        {
            CoinsRequiredBaseSinkId,
            CoinsRequiredIncrementSinkId,
            GemsRequiredBaseSinkId,
            GemsRequiredIncrementSinkId,
        }.Where(id => id != "");

    /// <summary>Cards for the step out of a level.</summary>
    public int GetCardRequirement(int level) =>
        EconomyController.Round(CardsRequiredBase + level * CardsRequiredIncrement, CardRounding);

    /// <summary>The price of the step out of a level, which comes on top of the cards.</summary>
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

    /// <summary>
    /// The level of a power, by its place among those of the character: the first one grows until the first evolution, the others
    /// from the evolution that brings them until the next.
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
