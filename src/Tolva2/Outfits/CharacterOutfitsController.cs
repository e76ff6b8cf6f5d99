using Tolva2.Calendar;
using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Outfits;

/// <summary>Sells outfits for characters. Each week, one outfit is on offer at a lower price.</summary>
public sealed class CharacterOutfitsController
    : IHomeScreenInterrupter,
        IEventController,
        IDisposable
{
    readonly CachedService<CharactersManager> _characters = new();
    readonly CachedService<EconomyController> _economy = new();
    readonly CachedService<EventsController> _events = new();
    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<UIController> _ui = new();

    OutfitOfferData? _offer;

    /// <summary>Whether a new weekly offer has begun that the player has not seen yet.</summary>
    bool _openRequested;

    /// <summary>Raised when the weekly offer ends, because its time is over or the player has bought the outfit.</summary>
    public event Action? OfferEnded;

    public static bool IsEnabled => Feature.IsEnabled;

    static Feature<CharacterOutfitsConfig> Feature => FeatureManager.Configuration.CharacterOutfits;

    static CharacterOutfitsConfig Config => Feature.Config;

    /// <summary>Whether this week's offer is still available. It ends when the player buys the outfit.</summary>
    public bool HasDiscountedOutfit => IsWeeklyOfferActive && FindPurchasableOutfits().Count > 0;

    static EventButtonView? EventButton =>
        ServiceController
            .TryGet<EventButtonsGroupController>()
            ?.GetEventButton(EventId.CharacterOutfits);

    static bool IsWeeklyOfferActive =>
        IsEnabled
        && EventsController.IsEventActive(EventId.CharacterOutfits)
        && CharacterOutfitPersistentData.LastEndedOfferId
            != EventsController.GetLastEventInstanceId(EventId.CharacterOutfits);

    public void OnServiceInitialize()
    {
        EventButton?.Click += Show;
        _ui.TryGet()?.ScreenOpened += OnScreenOpened;
    }

    public void Dispose()
    {
        EventButton?.Click -= Show;
        _ui.TryGet()?.ScreenOpened -= OnScreenOpened;
    }

    public CurrencyAmount GetPrice(SkinOutfitData outfit)
    {
        var (currency, sink) = outfit.OutfitType switch
        {
            SkinOutfitType.Coins => (Currency.CO, Config.OutfitCostCoins),
            SkinOutfitType.Gems => (Currency.GE, Config.OutfitCostGems),
            _ => throw new ArgumentException($"An outfit of type {outfit.OutfitType} has no price"),
        };
        return new(currency, _economy.Get().GetSink(sink).Quantity);
    }

    public CurrencyAmount GetDiscountedPrice(SkinOutfitData outfit)
    {
        var price = GetPrice(outfit);
        var quantity = price.Quantity - GetDiscountFraction(outfit) * price.Quantity;
        return price with { Quantity = (int)MathF.Round(quantity) };
    }

    /// <summary>Returns this week's offer, or null if there is none or the player has bought it.</summary>
    /// <param name="generateNew">Whether to offer another random outfit than before, if there is one.</param>
    public OutfitOfferData? GetOutfitToOffer(bool generateNew = false)
    {
        if (!IsWeeklyOfferActive)
            return _offer = null;
        if (!generateNew && _offer is { SkinOutfitData.IsForSale: true })
            return _offer;
        if (FindPurchasableOutfits() is not { Count: > 0 } candidates)
            return _offer = null;
        var last = candidates.FindIndex(candidate =>
            candidate.SkinOutfitData.Id == CharacterOutfitPersistentData.GetLastOfferedOutfit()
        );
        var next = generateNew ? Dice.Game.Next(0, candidates.Count) : Math.Max(last, 0);
        if (generateNew && next == last)
            next = (next + 1) % candidates.Count;
        return _offer = MakeOffer(candidates[next]);
    }

    /// <summary>Shows a new weekly offer when the player comes home. Returns false if there is none.</summary>
    public bool CheckAndShow()
    {
        if (!_openRequested || GetOutfitToOffer() is null)
            return false;
        Show();
        return true;
    }

    public void Show()
    {
        if (GetOutfitToOffer() is not { } offer)
            return;
        _openRequested = false;
        _ui.Get()
            .OpenPopup<OutfitsPopupView>()
            ?.Show(new(offer.SkinModel, offer.SkinOutfitData), offer, "main_menu_popup");
    }

    /// <summary>Buys an outfit, puts it on, and selects its character. Returns false if the player cannot pay.</summary>
    /// <param name="offer">The offer that lowers the price, or null to pay the full price.</param>
    /// <param name="placement">Where the player found the outfit, for analytics.</param>
    public bool Buy(SkinOutfitsPair pair, OutfitOfferData? offer, string placement)
    {
        var (skin, outfit) = pair;
        var price = offer?.Price ?? GetPrice(outfit);
        if (
            outfit.IsUnlocked
            || !CurrenciesController.SpendCurrency(price, Placement.character_outfits)
        )
            return false;
        CharacterOutfitPersistentData.UnlockOutfit(outfit.Id);
        WearOutfitAndSelectCharacter(pair);
        if (_offer?.SkinOutfitData == outfit)
            EndOffer(EventsController.GetLastEventInstanceId(EventId.CharacterOutfits));
        TrackingHelper.TrackCharacterOutfitUnlocked(outfit.Id, offer is not null, placement);
        return true;
    }

    public EventId GetEventId() => EventId.CharacterOutfits;

    /// <summary>Returns true to start the weekly offer, once the player has a character with an outfit to buy.</summary>
    public bool TryStartEvent() =>
        IsEnabled && _characters.Get().CanShowPowers && FindPurchasableOutfits().Count > 0;

    public void OnEventStarted(int instanceId)
    {
        _openRequested = true;
        GetOutfitToOffer(generateNew: true);
        ShowButton();
    }

    public void OnEventExpired(int instanceId) => EndOffer(instanceId);

    void OnScreenOpened(UIScreenView screen)
    {
        if (screen is HomeScreenView)
            ShowButton();
    }

    void ShowButton()
    {
        if (GetOutfitToOffer() is not { } offer)
        {
            EventButton?.Disable();
            return;
        }
        EventButton?.Initialize(offer.EndDate);
        EventButton?.SetIcon(offer.SkinOutfitData.Pictures.GetPictureForCard(maxOverhang: default));
    }

    static float GetDiscountFraction(SkinOutfitData outfit) =>
        outfit.OutfitType == SkinOutfitType.Gems
            ? Config.OutfitCostReducedGems
            : Config.OutfitCostReducedCoins;

    /// <summary>Returns all outfits that the player can buy for the characters that they have.</summary>
    List<SkinOutfitsPair> FindPurchasableOutfits() =>
        [
            .. from character in _characters.Get().GetAllCharacters()
            where character.IsUnlocked
            from outfit in character.Skin.SkinOutfits
            where outfit.IsForSale
            select new SkinOutfitsPair(character.Skin, outfit),
        ];

    OutfitOfferData MakeOffer(SkinOutfitsPair pair)
    {
        var (skin, outfit) = pair;
        CharacterOutfitPersistentData.SetLastOfferedOutfit(outfit.Id);
        return new(
            skin,
            outfit,
            GetDiscountedPrice(outfit),
            GetPrice(outfit),
            (int)MathF.Round(GetDiscountFraction(outfit) * 100),
            _events.Get().GetLastEventEndDate(Config)
        );
    }

    void WearOutfitAndSelectCharacter(SkinOutfitsPair pair)
    {
        var (skin, outfit) = pair;
        skin.WearOutfit(outfit);
        if (_skins.Get().GetCurrentSkin() == skin)
            // The player wears this skin already. Setting it again makes the screens show the new outfit.
            _skins.Get().SetCurrentSkin(skin);
        else if (FindCharacter(skin) is { IsUnlocked: true } owner)
            _characters.Get().SelectCharacter(owner);
    }

    CharacterModel? FindCharacter(SkinModel skin) =>
        _characters.Get().GetAllCharacters().FirstOrDefault(character => character.Skin == skin);

    void EndOffer(int eventInstanceId)
    {
        (_offer, _openRequested) = (null, false);
        CharacterOutfitPersistentData.LastEndedOfferId = eventInstanceId;
        EventButton?.Disable();
        Safely.Raise(OfferEnded);
    }
}
