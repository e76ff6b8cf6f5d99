namespace Tolva2.Skins;

/// <summary>Statistics of the player on which achievements are based. Each is saved under its name here.</summary>
public enum AchievementKeys
{
    /// <summary>Largest share of an arena that the player has owned, in hundredths of a percent.</summary>
    GameScore = 1,

    /// <summary>How many days in a row the player has come back. 0 on the first day.</summary>
    ConsecutiveDays = 2,

    /// <summary>Most kills in one match.</summary>
    Kill = 6,

    /// <summary>Like <see cref="GameScore"/>, but only for land won before the first kill of the match.</summary>
    PacificScore = 7,

    Kingslayer = 8,

    Revive = 9,

    /// <summary>Longest time between leaving the player's own land and returning to it, in seconds.</summary>
    SecondsOutsideZone = 10,

    /// <summary>Most kills between two returns to the player's own land.</summary>
    Multikill = 11,
}
