namespace Tolva2.Skins;

/// <summary>How an outfit is obtained.</summary>
public enum SkinOutfitType
{
    /// <summary>Everybody has it.</summary>
    Default = 0,
    Coins = 1,
    Gems = 2,

    /// <summary>It is given, never sold.</summary>
    Reward = 3,
}
