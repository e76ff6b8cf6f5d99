namespace Tolva2.Skins;

/// <summary>How a skin emits its particles. It depends on where the character is shown.</summary>
public enum SkinVfxType
{
    /// <summary>In a match: the running character leaves particles behind.</summary>
    Default = 0,

    /// <summary>In menus: particles slowly float around the character all the time.</summary>
    Slow = 1,

    /// <summary>In menus: the character emits particles only when it lands after a jump.</summary>
    Idle = 2,
}
