namespace Tolva2.Skins;

/// <summary>How a character that throws particles is shown.</summary>
public enum SkinVfxType
{
    /// <summary>It runs, and leaves them behind.</summary>
    Default = 0,

    /// <summary>It is on show: they rise slowly around it.</summary>
    Slow = 1,

    /// <summary>It stands there, and throws some whenever it lands after a jump.</summary>
    Idle = 2,
}
