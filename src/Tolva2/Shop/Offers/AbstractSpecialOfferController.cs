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
/// Makes an offer after a match, now and then. It stands for some minutes, behind a button of the home screen. Whoever
/// takes it has all of it in the same moment; what is seen afterwards only tells of that.
/// </summary>
public abstract class AbstractSpecialOfferController : IService, IDisposable
{
    /// <summary>Long before the first match, so that nothing holds the first offer back.</summary>
    const int CountBeforeFirstOffer = -1000;

    readonly CachedService<UIController> _ui = new();

    bool _hasPlayedMatch;

    /// <summary>When an offer is due, and what comes with it besides a character or a skin.</summary>
    /// <param name="Reached">What must have come as far as the appearance before the first one.</param>
    /// <param name="Count">What must have gone on by the interval before the next one.</param>
    protected readonly record struct OfferRules(
        int Reached,
        int FirstAppearance,
        int Count,
        int Interval,
        int DurationMinutes,
        string[] Taps
    );

    /// <summary>The keys under which is stored what became of the last offer.</summary>
    protected readonly record struct Keys(
        string StartDate,
        string Count,
        string Counter,
        string Purchased
    );

    public SpecialOfferData? Data { get; private set; }

    /// <summary>The current offer was taken.</summary>
    public bool HasOfferBeenPurchased
    {
        get => TolvaStorage.GetInt(StorageKeys.Purchased) == 1;
        private set => TolvaStorage.SetInt(StorageKeys.Purchased, value ? 1 : 0);
    }

    public bool IsOfferActive => !Time.IsOver;

    bool IsOfferAvailable => IsOfferActive && !HasOfferBeenPurchased;

    /// <summary>The configuration wants this kind of offer.</summary>
    protected abstract bool IsOfferEnabled { get; }

    /// <summary>Also before the first match since the game was started.</summary>
    protected virtual bool CanShowImmediately => false;

    protected abstract EventId Button { get; }

    protected abstract Keys StorageKeys { get; }

    protected abstract OfferRules Rules { get; }

    /// <summary>Goes on with each offer, so that others come.</summary>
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
        _ui.TryGet()?.ScreenOpened += OnScreenOpened;
    }

    public virtual void Dispose()
    {
        EventBus.GameStartedAllModes -= OnGamePlayed;
        HomeButton?.Click -= ReopenOffer;
        HomeButton?.Expired -= RestartOfferInterval;
        _ui.TryGet()?.ScreenOpened -= OnScreenOpened;
    }

    /// <summary>Makes a new offer where one is due; answers whether it is shown.</summary>
    public bool CheckAndShow()
    {
        if (!IsOfferEnabled || IsOfferAvailable)
            return false;
        var (terms, last) = (Rules, TolvaStorage.GetInt(StorageKeys.Count, CountBeforeFirstOffer));
        if (
            !(_hasPlayedMatch || CanShowImmediately)
            || terms.Reached < terms.FirstAppearance
            || terms.Count < last + terms.Interval
        )
            return false;
        StartOffer();
        return Show(isOpenedByUser: false);
    }

    /// <summary>Gives all of the offer to the player, after a short break or for a ticket.</summary>
    /// <param name="source">Where a ticket is seen to go.</param>
    /// <param name="onResult">Hears whether the player has it now.</param>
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

    /// <summary>Somebody or something that the player does not have yet.</summary>
    protected abstract (CharacterModel? Character, SkinModel? Skin) ChooseOfferedCharacterOrSkin();

    protected SkinModel? ChooseNextLockedSkin(string[] skinIds) =>
        AdvanceToNextUnowned(
            skinIds,
            ServiceController.Get<SkinController>().GetSkinById,
            static skin => skin.IsLocked
        );

    /// <summary>
    /// The next one of these, in their order, that the player does not have. The counter stays there: whatever else the player wins, it
    /// is the same while the offer stands, and the next offer brings another.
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
        button.SetIcon(skin?.Pictures.FullBody ?? UiKit.GetCurrencyIcon(Data.Best));
    }

    /// <summary>The next offer is due an interval after the player saw this one come, or go.</summary>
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

    /// <summary>What it held may have been found elsewhere since.</summary>
    void ReopenOffer()
    {
        RefreshOffer();
        Show(isOpenedByUser: true);
    }

    void OnGamePlayed(GameMode gameMode) => _hasPlayedMatch = true;

    /// <summary>Whatever else greets the player at home, the button of an open offer is there.</summary>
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
