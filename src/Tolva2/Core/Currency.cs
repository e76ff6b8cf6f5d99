namespace Tolva2.Core;

/// <summary>What prices and rewards consist of. Never rename the values, because their names are saved.</summary>
public enum Currency
{
    None = 0,

    /// <summary>Coins.</summary>
    CO = 1,

    /// <summary>Gems.</summary>
    GE = 2,

    /// <summary>Tickets. With a ticket, the player can skip the wait that <see cref="RV"/> stands for.</summary>
    SK = 3,
    FREE = 4,
    SKIN_COMMON_TOKEN = 5,
    IAP = 6,

    /// <summary>The player waits a few seconds instead of paying.</summary>
    RV = 7,
    SKIN_RARE_TOKEN = 8,

    /// <summary>Coins. The quantity is a percentage of what the player's countries earn per hour.</summary>
    CO_Multiplier = 9,
    SKIN_SPECIAL_TOKEN = 10,
    SKIN_EPIC_TOKEN = 11,

    /// <summary>A chest. The quantity is the number of a <see cref="ChestType"/>.</summary>
    CHEST = 12,
    XP = 14,
    Y3_Paint = 15,
    Y3_Energy = 16,
    Y3_Troops = 17,
    SKIN_DATE_TOKEN = 18,
}
