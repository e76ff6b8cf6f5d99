using Tolva2.Characters;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Sdk;

namespace Tolva2.Shop;

/// <summary>Chooses whose cards the shop gives away and sells, keeps that until it is taken or the day ends, and hands them out.</summary>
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

    /// <summary>Who still needs cards.</summary>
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
        _freeDeal = LoadJson<CharacterCardsOffer>(FreeDealKey);
        _offers = LoadJson<List<CharacterCardsOffer>>(OffersKey) ?? [];
    }

    /// <summary>The free cards, chosen anew once they were taken; nothing where nobody needs any.</summary>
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

    /// <summary>Gives the free cards to their character, unless they are not there yet.</summary>
    /// <param name="shopSlot">Where they stand.</param>
    public void ClaimFreeCards(Element shopSlot)
    {
        if (GetOrPickFreeCards() is not { } deal || !ShopGift.Coins.Cooldown.IsOver)
            return;
        ShopGift.Coins.Cooldown.Begin();
        SaveFreeCards(null);
        _characters.Get().AddCharacterCardCount(deal.Character!, deal.CardsCount, shopSlot);
    }

    /// <summary>The cards that are sold today: of two or three characters, or none.</summary>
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

    /// <summary>Pays for the cards and gives them to their character; answers whether the gems were enough.</summary>
    /// <param name="shopSlot">Where they stand.</param>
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

    /// <summary>A character found today comes in, and one that needs no more cards makes room.</summary>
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
            // What is of no use any more keeps its place: purchases are stored by that.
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

    static T? LoadJson<T>(string storageKey)
        where T : class
    {
        var text = TolvaStorage.GetString(storageKey);
        if (text == "")
            return null;
        if (Json.TryParse<T>(text, out var value))
            return value;
        Log.Error($"The stored value of {storageKey} cannot be read: {text}");
        return null;
    }
}
