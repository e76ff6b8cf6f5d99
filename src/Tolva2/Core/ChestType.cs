namespace Tolva2.Core;

/// <summary>The chests of coins, gems and skins, and those with cards of characters. The numbers are part of the saved state.</summary>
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

    /// <summary>The first one, which always holds a new character.</summary>
    CommonFtue = 11,
}
