namespace Tolva2.Chests;

/// <summary>What a tap on a chest can do. Do not change the numbers, because they are saved.</summary>
public enum ChestUpgradeType
{
    AddCard = 0,
    UpgradeRarity = 1,
}

/// <summary>What one tap on a chest does: it adds CardCount cards or, if CardCount is 0, raises the chest's rarity.</summary>
public readonly record struct PowersChestTapModel(ChestUpgradeType UpgradeType, int CardCount);
