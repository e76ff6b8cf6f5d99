using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;

namespace Tolva2.Shop;

/// <summary>Gifts for everybody who comes by: gems, and a chest for a short break.</summary>
public sealed class ShopDealsView : ShopSection
{
    public static ShopDealsView Make(UiKit kit) =>
        Make<ShopDealsView>(
            kit,
            "Shop/Gifts",
            BackgroundType.Deals,
            AnimationType.None,
            "FreeGems",
            "FreeChest"
        );

    public override void Fill()
    {
        ShowGift(Slots[0], ShopGift.Gems);
        ShowGift(Slots[1], ShopGift.Chest);
    }
}
