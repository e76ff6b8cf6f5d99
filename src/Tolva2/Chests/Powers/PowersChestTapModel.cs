namespace Tolva2.Chests;

/// <summary>The numbers are part of the saved state.</summary>
public enum ChestUpgradeType
{
    AddCard = 0,
    UpgradeRarity = 1,
}

/// <summary>What a tap on a chest of characters brings: more cards, or a rarer chest.</summary>
public readonly record struct PowersChestTapModel(ChestUpgradeType UpgradeType, int CardCount);
