using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;

namespace Tolva2.Shop;

/// <summary>Section of the shop with free cards for a character, and coins in return for waiting a few seconds.</summary>
public sealed class FreeDealsShopSection : ShopSection
{
    readonly CachedService<CardsDealsController> _deals = new();

    readonly CharacterCardsSlot _cardSlot;

    public FreeDealsShopSection(UiKit kit)
        : base(kit, "Shop/Gifts", Icons.Gift, AnimationType.None, "FreeCards", "FreeCoins")
    {
        _cardSlot = new(kit, Slots[0]);
    }

    protected override void Fill()
    {
        ShowFreeCards(Slots[0]);
        ShowGift(Slots[1], ShopGift.CoinsForWaiting);
    }

    void ShowFreeCards(ShopSlotView slot)
    {
        if (_deals.Get().GetOrPickFreeCards() is not { Character: { } character } deal)
        {
            _cardSlot.HideClassAndUpgradeIcons();
            ShowGift(slot, ShopGift.Coins);
            return;
        }
        _cardSlot.Show(character, deal.CardsCount);
        slot.ShowPriceOrCooldown(
            new(Currency.FREE, 1),
            _ => ClaimFreeCards(slot),
            ShopGift.Coins.Cooldown,
            onCooldownEnd: Fill
        );
    }

    void ClaimFreeCards(ShopSlotView slot)
    {
        _deals.Get().ClaimFreeCards(slot);
        Fill();
    }
}
