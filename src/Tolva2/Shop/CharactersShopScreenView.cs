using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>The shop if characters with powers are enabled. Unlike the other shop, it sells cards and chests for them.</summary>
public sealed class CharactersShopScreenView() : AbstractShopScreenView(MakeSections(new()))
{
    public override Colour NavBarGlowColour => "#2EC4FF";

    static ShopSection[] MakeSections(UiKit kit) =>
        [
            new ChestsShopSection(kit),
            new FreeDealsShopSection(kit),
            new OutfitsShopSection(kit),
            new CardOffersShopSection(kit),
            new ShopPacksView(kit, Currency.GE),
            new ShopPacksView(kit, Currency.SK),
            new ShopPacksView(kit, Currency.CO),
        ];
}
