namespace Tolva2.Skins;

/// <summary>What is counted towards achievements. The counts are stored under these names.</summary>
public enum AchievementKeys
{
    /// <summary>The largest share of an arena, in hundredths of a percent.</summary>
    GameScore = 1,

    /// <summary>Returns on the next day without a gap.</summary>
    ConsecutiveDays = 2,

    /// <summary>The most kills in one match.</summary>
    Kill = 6,

    /// <summary>As the first, but by somebody who has killed nobody in that match.</summary>
    PacificScore = 7,

    Kingslayer = 8,

    Revive = 9,

    /// <summary>The longest way between leaving the own land and coming home.</summary>
    SecondsOutsideZone = 10,

    /// <summary>The most kills between two visits at home.</summary>
    Multikill = 11,
}
