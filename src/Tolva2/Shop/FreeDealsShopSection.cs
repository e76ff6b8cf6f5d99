using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;

namespace Tolva2.Shop;

/// <summary>The gifts of the day: cards of a character, and coins for a short break.</summary>
public sealed class FreeDealsShopSection : ShopSection
{
    readonly CachedService<CardsDealsController> _deals = new();

    CardsOnSale _cards = null!;

    public static FreeDealsShopSection Make(Kit kit)
    {
        var section = Make<FreeDealsShopSection>(
            kit,
            "Shop/Gifts",
            BackgroundType.Deals,
            AnimationType.None,
            "FreeCards",
            "FreeCoins"
        );
        section._cards = new(kit, section.Slots[0]);
        return section;
    }

    public override void Fill()
    {
        FillCards(Slots[0]);
        ShowGift(Slots[1], ShopGift.CoinsForBreak);
    }

    void FillCards(ShopSlotView slot)
    {
        if (_deals.Get().GetFreeDeal() is not { Character: { } character } deal)
        {
            _cards.HideSigns();
            ShowGift(slot, ShopGift.Coins);
            return;
        }
        _cards.Show(character, deal.CardsCount);
        if (ShopGift.Coins.Rest is { IsOver: false } rest)
            slot.Rest(rest, Fill);
        else
            slot.Sell(new(Currency.FREE, 1), _ => TakeCards(slot));
    }

    void TakeCards(ShopSlotView slot)
    {
        _deals.Get().TakeFreeDeal(slot);
        Fill();
    }
}
