namespace Tolva2.Core;

/// <summary>What is gained and what is paid. The names are part of the saved state.</summary>
public enum Currency
{
    None = 0,

    /// <summary>Coins.</summary>
    CO = 1,

    /// <summary>Gems.</summary>
    GE = 2,

    /// <summary>Tickets that stand in for a break.</summary>
    SK = 3,
    FREE = 4,
    SKIN_COMMON_TOKEN = 5,
    IAP = 6,

    /// <summary>The price is a short break.</summary>
    RV = 7,
    SKIN_RARE_TOKEN = 8,

    /// <summary>Coins by the hourly yield of the map.</summary>
    CO_Multiplier = 9,
    SKIN_SPECIAL_TOKEN = 10,
    SKIN_EPIC_TOKEN = 11,

    /// <summary>A chest; the quantity says which.</summary>
    CHEST = 12,
    XP = 14,
    Y3_Paint = 15,
    Y3_Energy = 16,
    Y3_Troops = 17,
    SKIN_DATE_TOKEN = 18,
}
