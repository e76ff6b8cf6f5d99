namespace Tolva2.Skins;

/// <summary>How rare a skin is.</summary>
public enum SkinShopCategories
{
    Common = 0,
    Rare = 1,
    Epic = 2,
    Special = 3,
}
