using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;

namespace Tolva2.Shop;

/// <summary>Section of the shop with two gifts: gems, and a chest in return for waiting a few seconds.</summary>
public sealed class ShopDealsView : ShopSection
{
    public ShopDealsView(UiKit kit)
        : base(kit, "Shop/Gifts", Icons.Gift, AnimationType.None, "FreeGems", "FreeChest") { }

    protected override void Fill()
    {
        ShowGift(Slots[0], ShopGift.Gems);
        ShowGift(Slots[1], ShopGift.Chest);
    }
}
