namespace Tolva2.Skins;

/// <summary>How the player gets an outfit.</summary>
public enum SkinOutfitType
{
    /// <summary>The usual look of a skin, which comes with the skin.</summary>
    Default = 0,
    Coins = 1,
    Gems = 2,

    /// <summary>The outfit is a prize and cannot be bought.</summary>
    Reward = 3,
}
