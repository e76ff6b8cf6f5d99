namespace Tolva2.Chests;

/// <summary>Contents of chests with cards for heroes. Lists by rarity begin with common, and chances are percentages.</summary>
public sealed class PowersChestConfig
{
    /// <summary>Number of cards in a chest before the first tap, by the rarity of the chest.</summary>
    public int[] StartCardCounts = [25, 50, 75, 100];

    /// <summary>Numbers of cards that a tap on a chest can add. One of them is picked at random.</summary>
    public int[] TapCardCounts = [5, 10, 15];

    /// <summary>The chance of each number in <see cref="TapCardCounts"/>.</summary>
    public float[] TapCardChancesPerCardCounts = [38.8f, 26.5f, 34.7f];

    /// <summary>Chance that a tap raises the chest's rarity instead of adding cards, by the current rarity.</summary>
    public int[] TapIncreaseRarityChancesPerRarity = [6, 4, 2, 0];
    public int NewCharacterChance = 5;

    /// <summary>What the player gets for each card that a hero no longer needs, by rarity, as IDs in data/economy.json.</summary>
    public string[] CardsToCurrencyPerRarity = ["co_52", "co_03", "co_27", "co_29"];

    /// <summary>
    /// Percentages of the cards that go to common, rare, epic and legendary heroes. There is one row for each rarity of the
    /// chest.
    /// </summary>
    public int[][] CardChancesPerRarity =
    [
        [100, 0, 0, 0],
        [25, 75, 0, 0],
        [10, 32, 58, 0],
        [25, 27, 28, 20],
    ];

    /// <summary>What players without heroes get instead of a chest, by the chest's rarity, as IDs in data/economy.json.</summary>
    public string[] ChestsFallbackTaps = ["co_18", "co_36", "ge_10", "ge_13"];

    /// <summary>
    /// How many countries a player without heroes must conquer to get one. Only used if the journey is disabled.
    /// </summary>
    public int ForceFtueChestCountries = 1;
}
