namespace Tolva2.Chests;

/// <summary>How much is skipped when the player gets the chest with the first hero.</summary>
public enum FtueChestSequenceType
{
    Default = 0,

    /// <summary>Skips the taps that add cards. The first tap opens the chest.</summary>
    SkipToTapToOpen = 1,

    /// <summary>Skips the whole chest. Only a popup shows the new hero.</summary>
    SkipToCharInfo = 2,

    /// <summary>Skips the chest and the popup of the new hero, but not the screen that explains powers.</summary>
    SkipToTutorial = 3,

    /// <summary>Skips the chest, the popup of the new hero, and the screen that explains powers.</summary>
    SkipAll = 4,
}
