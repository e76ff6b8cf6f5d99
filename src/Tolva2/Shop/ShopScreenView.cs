using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>The shop if characters with powers are disabled. It has gifts, and packs of gems, tickets and coins.</summary>
public sealed class ShopScreenView() : AbstractShopScreenView(MakeSections(new()))
{
    public override Colour NavBarGlowColour => "#502ED9";

    static ShopSection[] MakeSections(UiKit kit) =>
        [
            new ShopDealsView(kit),
            new ShopPacksView(kit, Currency.GE),
            new ShopPacksView(kit, Currency.SK),
            new ShopPacksView(kit, Currency.CO),
        ];
}
