using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>The shop if characters with powers are enabled. Unlike the other shop, it sells cards and chests for them.</summary>
public sealed class CharactersShopScreenView : AbstractShopScreenView
{
    protected override Colour NavBarGlowColour => "#2EC4FF";

    protected override ShopSection[] MakeSections(UiKit kit) =>
        [
            FreeDealsShopSection.Make(kit),
            OutfitsShopSection.Make(kit),
            CardOffersShopSection.Make(kit),
            ChestsShopSection.Make(kit),
            ShopPacksView.Make(kit, Currency.GE),
            ShopPacksView.Make(kit, Currency.SK),
            ShopPacksView.Make(kit, Currency.CO),
        ];
}
