using Tolva2.Characters;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Sdk;

namespace Tolva2.Shop;

/// <summary>
/// Picks the characters whose cards the shop gives away or sells, and hands out the cards. Free cards wait until the player
/// claims them. Cards for sale change every day.
/// </summary>
public sealed class CardsDealsController : IService
{
    public const int MaxOffers = 3;

    const int MinOffers = 2;
    const string FreeDealKey = "cp_free_deal";
    const string OffersKey = "cp_card_offers";
    const string OffersTimeKey = "cp_offer_time";

    readonly CachedService<CharactersManager> _characters = new();
    readonly CachedService<EconomyController> _economy = new();
    readonly CachedService<ITimeController> _clock = new();

    CharacterCardsOffer? _freeDeal;
    List<CharacterCardsOffer> _offers = [];

    static CharacterPowersConfig Config => FeatureManager.Configuration.CharacterPowers.Config;

    /// <summary>Unlocked characters that need more cards. Empty until the player has seen what powers are.</summary>
    CharacterModel[] CharactersNeedingCards =>
        _characters.Get().CanShowPowers
            ?
            [
                .. _characters
                    .Get()
                    .GetAllCharacters()
                    .Where(character => character is { IsUnlocked: true, CardsUntilMaxLevel: > 0 }),
            ]
            : [];

    public void OnServiceInitialize()
    {
        _freeDeal = TolvaStorage.GetJson<CharacterCardsOffer>(FreeDealKey);
        _offers = TolvaStorage.GetJson<List<CharacterCardsOffer>>(OffersKey) ?? [];
    }

    /// <summary>Returns the next free cards, or null if no character needs any. Picks new ones after they were claimed.</summary>
    public CharacterCardsOffer? GetOrPickFreeCards()
    {
        var candidates = Array.FindAll(CharactersNeedingCards, character =>
            GetFreeCardsPickWeight(character) > 0
        );
        if (_freeDeal is { } deal && candidates.Contains(deal.Character))
            return deal;
        var rarity = Dice.Game.PickWeighted(
            [.. candidates.Select(character => character.Rarity).Distinct()],
            rarity => Config.FreeCardsRarityRates[(int)rarity]
        );
        candidates = Array.FindAll(candidates, character => character.Rarity == rarity);
        SaveFreeCards(
            candidates is []
                ? null
                : new()
                {
                    CharacterId = Dice.Game.Pick(candidates).Id,
                    CardsCount = Config.FreeDealCardAmount,
                }
        );
        return _freeDeal;
    }

    /// <summary>Gives the free cards to the player, unless they must still wait for them.</summary>
    /// <param name="shopSlot">Element from which the cards fly out.</param>
    public void ClaimFreeCards(Element shopSlot)
    {
        if (GetOrPickFreeCards() is not { } deal || !ShopGift.Coins.Cooldown.IsOver)
            return;
        ShopGift.Coins.Cooldown.Begin();
        SaveFreeCards(null);
        _characters.Get().AddCharacterCardCount(deal.Character!, deal.CardsCount, shopSlot);
    }

    /// <summary>Returns today's cards for sale, for up to three characters. Empty if fewer than two need cards.</summary>
    public IReadOnlyList<CharacterCardsOffer> GetOrPickCardOffers()
    {
        var now = _clock.Get().LocalNow;
        if (TolvaStorage.GetDate(OffersTimeKey).Date != now.Date)
        {
            _offers.Clear();
            TolvaStorage.SetString(OffersKey, "");
            for (var i = 0; i < MaxOffers; i++)
                TolvaStorage.SetInt(GetRedeemedStorageKey(i), 0);
            TolvaStorage.SetDate(OffersTimeKey, now);
        }
        RefreshOffers();
        return _offers;
    }

    public bool IsOfferRedeemed(int offerIndex) =>
        TolvaStorage.GetInt(GetRedeemedStorageKey(offerIndex)) == 1;

    /// <summary>Buys cards for gems. Returns false if they were bought before or the player has too few gems.</summary>
    /// <param name="shopSlot">Element from which the cards fly out.</param>
    public bool TryBuyOffer(int offerIndex, Element shopSlot)
    {
        var offer = _offers[offerIndex];
        if (
            IsOfferRedeemed(offerIndex)
            || !CurrenciesController.CanSpendCurrency(Currency.GE, offer.GemsCost)
        )
            return false;
        TolvaStorage.SetInt(GetRedeemedStorageKey(offerIndex), 1);
        CurrenciesController.SpendCurrency(
            Currency.GE,
            offer.GemsCost,
            Placement.shop_buy_cards,
            offer.CharacterId
        );
        _characters.Get().AddCharacterCardCount(offer.Character!, offer.CardsCount, shopSlot);
        return true;
    }

    /// <summary>Adds offers for newly unlocked characters, and replaces those for characters that need no more cards.</summary>
    void RefreshOffers()
    {
        var candidates = CharactersNeedingCards;
        if (_offers.Count == 0 && candidates.Length < MinOffers)
            return;
        for (var i = 0; i < MaxOffers; i++)
        {
            var isThere = i < _offers.Count;
            if (isThere && (IsOfferRedeemed(i) || candidates.Contains(_offers[i].Character)))
                continue;
            var others = Array.FindAll(candidates, character =>
                !_offers.Exists(offer => offer.CharacterId == character.Id)
            );
            // Keep an offer that cannot be replaced, because the saved purchases refer to offers by their index.
            if (others is [])
                continue;
            var offer = MakeOffer(Dice.Game.Pick(others));
            if (isThere)
                _offers[i] = offer;
            else
                _offers.Add(offer);
            TolvaStorage.SetString(OffersKey, Json.Serialize(_offers));
        }
    }

    CharacterCardsOffer MakeOffer(CharacterModel character)
    {
        var rarity = (int)character.Rarity;
        return new()
        {
            CharacterId = character.Id,
            CardsCount = Config.PaidCardOffersAmount[rarity],
            GemsCost = _economy.Get().GetSink(Config.PaidCardOffersSinks[rarity]).Quantity,
        };
    }

    void SaveFreeCards(CharacterCardsOffer? deal)
    {
        _freeDeal = deal;
        TolvaStorage.SetString(FreeDealKey, deal is null ? "" : Json.Serialize(deal));
    }

    static int GetFreeCardsPickWeight(CharacterModel character) =>
        Config.FreeCardsRarityRates[(int)character.Rarity];

    static string GetRedeemedStorageKey(int offerIndex) => $"cp_co_redeem_{offerIndex}";
}
