using Tolva2.Skins;

namespace Tolva2.Wardrobe;

static class WardrobeCategoryColours
{
    public static Colour GetColour(SkinShopCategories category) =>
        category switch
        {
            SkinShopCategories.Rare => "#2FCB74",
            SkinShopCategories.Epic => "#A65BFF",
            SkinShopCategories.Special => "#FFB020",
            _ => "#7FB2E8",
        };
}
