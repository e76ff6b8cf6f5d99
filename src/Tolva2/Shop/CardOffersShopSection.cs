using Tolva2.Cloud;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>Section of the shop that sells cards for two or three characters. The offers change every day.</summary>
public sealed class CardOffersShopSection : ShopSection
{
    readonly CachedService<CardsDealsController> _deals = new();

    readonly CharacterCardsSlot[] _cardSlots;
    readonly Label _timeLeft;

    public CardOffersShopSection(UiKit kit)
        : base(
            kit,
            "Shop/Cards",
            Icons.Cards,
            AnimationType.Waves,
            [.. Enumerable.Range(1, CardsDealsController.MaxOffers).Select(i => $"Cards{i}")]
        )
    {
        _cardSlots = [.. Slots.Select(slot => new CharacterCardsSlot(kit, slot))];
        Header.Add(_timeLeft = kit.PlainText("", TextStyles.Numbers).At(new(1, 0.5f), x: -34));
        _timeLeft.Object.Add(new TimerView());
    }

    public override bool IsEmpty =>
        !_deals.Get().GetOrPickCardOffers().Any(offer => offer.CharacterNeedsCards);

    protected override void Fill()
    {
        var offers = _deals.Get().GetOrPickCardOffers();
        for (var i = 0; i < Slots.Count; i++)
        {
            Slots[i].Object.IsActive =
                offers.ElementAtOrDefault(i) is { CharacterNeedsCards: true };
            if (Slots[i].Object.IsActive)
                Fill(i, offers[i]);
        }
        var tomorrow = ServiceController.Get<ITimeController>().LocalNow.Date.AddDays(1);
        _timeLeft.Get<TimerView>()!.Initialize(tomorrow, Refresh, pulse: false);
    }

    void Fill(int index, CharacterCardsOffer offer)
    {
        if (_deals.Get().IsOfferRedeemed(index))
        {
            _cardSlots[index].ShowCardsPurchased(offer.Character!);
            return;
        }
        _cardSlots[index].Show(offer.Character!, offer.CardsCount);
        Slots[index].ShowPrice(new(Currency.GE, offer.GemsCost), _ => Buy(index, offer));
    }

    void Buy(int index, CharacterCardsOffer offer)
    {
        // A new day may have begun less than a second ago. The shop still shows the old offers then.
        if (_deals.Get().GetOrPickCardOffers().ElementAtOrDefault(index) != offer)
        {
            Refresh();
            return;
        }
        if (_deals.Get().TryBuyOffer(index, Slots[index]))
            ServiceController.Get<PersistentConfettiView>().Play();
        else
            NotEnoughPopUpController.ShowNotEnoughToast(Currency.GE);
        Refresh();
    }
}
