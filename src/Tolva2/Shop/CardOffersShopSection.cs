using Tolva2.Cloud;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>Section of the shop that sells cards for two or three characters. The offers change every day.</summary>
public sealed class CardOffersShopSection : ColouredShopSection
{
    /// <summary>Width that is enough for the title and the time beside it.</summary>
    const float MinWidth = 895;

    readonly CachedService<CardsDealsController> _deals = new();

    readonly CharacterCardsSlot[] _cardSlots;
    readonly Label _time;

    public CardOffersShopSection(UiKit kit)
        : base(
            kit,
            "Shop/Cards",
            BackgroundType.ShieldClass,
            AnimationType.Waves,
            [.. Enumerable.Range(1, CardsDealsController.MaxOffers).Select(i => $"Cards{i}")]
        )
    {
        _cardSlots = [.. Slots.Select(slot => new CharacterCardsSlot(kit, slot))];
        // Leaves space for the time beside the title.
        TitleBand.Label.On(Middle, x: -40);
        TitleBand.Add(_time = kit.PlainText("", TextStyles.Numbers).At(new(1, 0.5f), x: -34));
        _time.Object.Add(new TimerView());
        SetSize(new(MinWidth, SectionSize.Y));
    }

    public override bool IsEmpty =>
        !_deals.Get().GetOrPickCardOffers().Any(offer => offer.CharacterNeedsCards);

    public override void Fill()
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
        _time.Get<TimerView>()!.Initialize(tomorrow, Fill, pulse: false);
    }

    void Fill(int index, CharacterCardsOffer offer)
    {
        if (_deals.Get().IsOfferRedeemed(index))
        {
            _cardSlots[index].ShowCardsPurchased(offer.Character!);
            return;
        }
        _cardSlots[index].Show(offer.Character!, offer.CardsCount);
        Slots[index].ShowPrice(new(Currency.GE, offer.GemsCost), _ => Buy(index));
    }

    void Buy(int index)
    {
        if (_deals.Get().TryBuyOffer(index, Slots[index]))
            ServiceController.Get<PersistentConfettiView>().Play();
        else
            NotEnoughPopUpController.ShowNotEnoughToast(Currency.GE);
        Fill();
    }
}
