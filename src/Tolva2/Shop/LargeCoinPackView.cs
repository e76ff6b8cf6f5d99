using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>
/// Section of the shop that sells packs of coins, with a large picture of the largest pack. It replaces the chests once no
/// character needs cards, so that the shop always begins with a large offer.
/// </summary>
public sealed class LargeCoinPackView : ShopPacksView
{
    readonly ChestsShopSection _chests;

    public LargeCoinPackView(UiKit kit, ChestsShopSection chests)
        : base(kit, Currency.CO)
    {
        _chests = chests;
        Slots[^1].IsFrameless = false;
        Slots[^1].ShowRays();
    }

    public override float LargeSlotHeight => MainOfferHeight;

    public override bool IsEmpty => !_chests.IsEmpty;
}
