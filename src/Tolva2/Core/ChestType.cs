namespace Tolva2.Core;

/// <summary>Chests with coins, gems, a skin or hero cards. Never change the numbers, because they are saved.</summary>
public enum ChestType
{
    Coins = 0,
    Gems = 1,
    Skin = 2,
    Common = 3,
    Rare = 4,
    Epic = 5,
    Legendary = 6,
    CommonNewChar = 7,
    RareNewChar = 8,
    EpicNewChar = 9,
    LegendaryNewChar = 10,

    /// <summary>The player's first chest with cards. It always contains a new hero.</summary>
    CommonFtue = 11,
}
