namespace Tolva2.Chests;

/// <summary>Where the story of the first chest begins, for those who were given it.</summary>
public enum FtueChestSequenceType
{
    Default = 0,

    /// <summary>At the last tap that fills the chest.</summary>
    SkipToTapToOpen = 1,

    /// <summary>At the new character.</summary>
    SkipToCharInfo = 2,

    /// <summary>After all that; nothing of the chest is shown.</summary>
    SkipToTutorial = 3,

    /// <summary>The same, and the powers are not explained either.</summary>
    SkipAll = 4,
}
