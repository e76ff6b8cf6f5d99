namespace Tolva2.Chests;

/// <summary>What chests of characters hold. Lists that go by rarity begin with the common one; chances are percentages.</summary>
public sealed class PowersChestConfig
{
    public int[] StartCardCounts = [25, 50, 75, 100];

    /// <summary>What a tap can add.</summary>
    public int[] TapCardCounts = [5, 10, 15];

    /// <summary>How likely each of them is.</summary>
    public float[] TapCardChancesPerCardCounts = [38.8f, 26.5f, 34.7f];

    /// <summary>How likely a tap makes the chest a rarer one instead.</summary>
    public int[] TapIncreaseRarityChancesPerRarity = [6, 4, 2, 0];
    public int NewCharacterChance = 5;

    /// <summary>What each card is worth that its character cannot use any more.</summary>
    public string[] CardsToCurrencyPerRarity = ["co_52", "co_03", "co_27", "co_29"];

    /// <summary>By the rarity of the chest, then by that of the characters: the share of the cards.</summary>
    public int[][] CardChancesPerRarity =
    [
        [100, 0, 0, 0],
        [25, 75, 0, 0],
        [10, 32, 58, 0],
        [25, 27, 28, 20],
    ];

    /// <summary>Given to those who cannot have such a chest yet.</summary>
    public string[] ChestsFallbackTaps = ["co_18", "co_36", "ge_10", "ge_13"];

    /// <summary>With so many countries, whoever has no character yet is given the first chest.</summary>
    public int ForceFtueChestCountries = 1;
}
