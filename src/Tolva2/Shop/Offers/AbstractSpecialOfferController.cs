using Tolva2.Breaks;
using Tolva2.Calendar;
using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>
/// Base class that makes a special offer from time to time, when the player comes home after a match. The offer is open for some
/// minutes and has a button on the home screen. A player who accepts it owns everything at once, before any animation.
/// </summary>
public abstract class AbstractSpecialOfferController : IService, IDisposable
{
    /// <summary>Used as the progress at the last offer if there was none. So low that the first offer is not delayed.</summary>
    const int CountBeforeFirstOffer = -1000;

    readonly CachedService<UIController> _ui = new();

    bool _hasPlayedMatch;

    /// <summary>Says when an offer is due, how long it is open, and what it contains besides a character or skin.</summary>
    /// <param name="Reached">
    /// The player's progress, such as matches. The first offer is due at <paramref name="FirstAppearance"/>.
    /// </param>
    /// <param name="Count">The player's progress. It must grow by <paramref name="Interval"/> from one offer to the next.</param>
    protected readonly record struct OfferRules(
        int Reached,
        int FirstAppearance,
        int Count,
        int Interval,
        int DurationMinutes,
        string[] Taps
    );

    /// <summary>Keys under which the state of the last offer is saved.</summary>
    protected readonly record struct Keys(
        string StartDate,
        string Count,
        string Counter,
        string Purchased
    );

    public SpecialOfferData? Data { get; private set; }

    /// <summary>Whether the player has accepted the current offer.</summary>
    public bool HasOfferBeenPurchased
    {
        get => TolvaStorage.GetInt(StorageKeys.Purchased) == 1;
        private set => TolvaStorage.SetInt(StorageKeys.Purchased, value ? 1 : 0);
    }

    public bool IsOfferActive => !Time.IsOver;

    bool IsOfferAvailable => IsOfferActive && !HasOfferBeenPurchased;

    /// <summary>Whether the configuration enables this kind of offer.</summary>
    protected abstract bool IsOfferEnabled { get; }

    /// <summary>Whether an offer can appear as soon as the game starts, before the player has played a match.</summary>
    protected virtual bool CanShowImmediately => false;

    protected abstract EventId Button { get; }

    protected abstract Keys StorageKeys { get; }

    protected abstract OfferRules Rules { get; }

    /// <summary>Grows with each offer, so that the next one contains another character or skin.</summary>
    protected int Counter
    {
        get => TolvaStorage.GetInt(StorageKeys.Counter, -1);
        private set => TolvaStorage.SetInt(StorageKeys.Counter, value);
    }

    Cooldown Time => new(StorageKeys.StartDate, Rules.DurationMinutes);

    EventButtonView? HomeButton =>
        ServiceController.TryGet<EventButtonsGroupController>()?.GetEventButton(Button);

    public virtual void OnServiceInitialize()
    {
        EventBus.GameStartedAllModes += OnGamePlayed;
        HomeButton?.Click += ReopenOffer;
        HomeButton?.Expired += RestartOfferInterval;
        _ui.Get().ScreenOpened += OnScreenOpened;
    }

    public virtual void Dispose()
    {
        EventBus.GameStartedAllModes -= OnGamePlayed;
        HomeButton?.Click -= ReopenOffer;
        HomeButton?.Expired -= RestartOfferInterval;
        _ui.TryGet()?.ScreenOpened -= OnScreenOpened;
    }

    /// <summary>Called on the home screen. Makes a new offer if one is due, and returns whether it is shown.</summary>
    public bool CheckAndShow()
    {
        if (!IsOfferEnabled || IsOfferAvailable)
            return false;
        var (rules, lastCount) = (
            Rules,
            TolvaStorage.GetInt(StorageKeys.Count, CountBeforeFirstOffer)
        );
        if (
            !(_hasPlayedMatch || CanShowImmediately)
            || rules.Reached < rules.FirstAppearance
            || rules.Count < lastCount + rules.Interval
        )
            return false;
        StartOffer();
        return Show(isOpenedByUser: false);
    }

    /// <summary>Gives the player everything in the offer, in return for waiting a few seconds or for a ticket.</summary>
    /// <param name="source">Element from which the spent ticket rises.</param>
    /// <param name="onResult">Called with true if the player has received the offer.</param>
    public void Buy(Element source, Action<bool> onResult) =>
        ServiceController
            .Get<ZandorHalvexWrapper>()
            .ShowRVOrConsumeSkipIts(
                isEarned =>
                {
                    var isBought = isEarned && Data is not null && !HasOfferBeenPurchased;
                    if (isBought)
                        GrantOfferContent(Data!);
                    onResult(isBought);
                },
                Placement.special_offer,
                source
            );

    /// <summary>Returns a character with its skin, or only a skin, or two nulls if the player owns all of them.</summary>
    protected abstract (CharacterModel? Character, SkinModel? Skin) ChooseOfferedCharacterOrSkin();

    protected SkinModel? ChooseNextLockedSkin(string[] skinIds) =>
        AdvanceToNextUnowned(
            skinIds,
            ServiceController.Get<SkinController>().GetSkinById,
            static skin => skin.IsLocked
        );

    /// <summary>
    /// Returns the next item in the list that the player does not own, or null if there is none. <see cref="Counter"/> stays at
    /// this item, so that the current offer does not change and the next offer contains another one.
    /// </summary>
    protected T? AdvanceToNextUnowned<T>(
        string[] ids,
        Func<string, T> getById,
        Func<T, bool> isUnowned
    )
    {
        foreach (var _ in ids)
        {
            var next = getById(ids.GetLooped(Counter));
            if (isUnowned(next))
                return next;
            Counter++;
        }
        return default;
    }

    protected void StartOffer()
    {
        HasOfferBeenPurchased = false;
        Counter++;
        Time.Begin();
        RefreshOffer();
    }

    protected bool Show(bool isOpenedByUser)
    {
        if (Data is not { Content.Count: > 0 } offer)
            return false;
        RestartOfferInterval();
        if (_ui.Get().OpenPopup<SpecialOfferPopupView>() is not { } popup)
            return false;
        popup.ShowOffer(this, offer, isOpenedByUser);
        TrackingHelper.TrackShow(GetOfferTrackingName(Button), GetTrackingData(offer));
        return true;
    }

    void RefreshOffer()
    {
        var (character, skin) = ChooseOfferedCharacterOrSkin();
        Data = new(
            character,
            skin,
            [.. Rules.Taps.Select(ChestsAdapter.ResolvePrize)],
            Time.LocalEndTime
        );
        if (HomeButton is not { } button)
            return;
        button.Initialize(Data.End);
        button.SetClaimable(true);
        if (skin is not null)
        {
            button.Colour = Data.Colour;
            button.SetIcon(skin.Pictures.GetPictureForCard(maxOverhang: default));
        }
        else
            button.SetIcon(UiKit.GetCurrencyIcon(Data.ContentByValue.FirstOrDefault()));
    }

    /// <summary>Starts the interval until the next offer. Called when the player sees the offer, and when it expires.</summary>
    void RestartOfferInterval() => TolvaStorage.SetInt(StorageKeys.Count, Rules.Count);

    void GrantOfferContent(SpecialOfferData offer)
    {
        HasOfferBeenPurchased = true;
        HomeButton?.Disable();
        foreach (var amount in offer.Content)
            if (amount.IsChest())
                ServiceController.Get<ChestsController>().PreSave(amount.ChestType);
            else
                CurrenciesController.AddCurrency(amount, Placement.special_offer);
        if (offer.Character is { } character)
        {
            character.AddLevels(1);
            ServiceController.Get<CharactersManager>().SelectCharacter(character);
            TrackingHelper.TrackCharacterUnlocked(character.Id, character.Rarity, "special_offer");
        }
        else if (offer.Skin is { } skin)
            ServiceController
                .Get<SkinController>()
                .UnlockSkinById(skin.Id, "Special Offer", setAsCurrent: true);
        TrackingHelper.TrackClick(GetOfferTrackingName(Button), parameters: GetTrackingData(offer));
    }

    /// <summary>Called when the player clicks the offer's button. Updates the offer, as they may own some of it by now.</summary>
    void ReopenOffer()
    {
        RefreshOffer();
        Show(isOpenedByUser: true);
    }

    void OnGamePlayed(GameMode gameMode) => _hasPlayedMatch = true;

    /// <summary>Shows the button of an open offer whenever the home screen opens, for example after a restart.</summary>
    void OnScreenOpened(UIScreenView screen)
    {
        if (screen is HomeScreenView && IsOfferEnabled && IsOfferAvailable)
            RefreshOffer();
    }

    static string GetOfferTrackingName(EventId offerButton) =>
        offerButton == EventId.SpecialOffer ? "special_offer" : "dynamic_special_offer";

    static Dictionary<string, object> GetTrackingData(SpecialOfferData offer)
    {
        var report = new Dictionary<string, object>();
        if (offer.Skin is { } skin)
            report["skin_id"] = skin.Id;
        foreach (var amount in offer.Content)
            report[amount.IsChest() ? $"CHEST_{amount.ChestType}" : $"{amount.Currency}"] =
                amount.Quantity;
        return report;
    }
}
