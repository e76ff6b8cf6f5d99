using Tolva2.ArenaItems;
using Tolva2.BattleRoyale;
using Tolva2.Calendar;
using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Cloud;
using Tolva2.Events;
using Tolva2.Friends;
using Tolva2.JourneyUi;
using Tolva2.Match;
using Tolva2.Outfits;
using Tolva2.Reminders;
using Tolva2.Screens;
using Tolva2.SeasonPass;
using Tolva2.Shop;
using Tolva2.Skins;
using Tolva2.TeamBattle;
using Tolva2.Ui;
using Tolva2.WorldUi;
using Tolva2.XPRoad;

namespace Tolva2.Boot;

/// <summary>
/// Decides which popup, reward or offer the player sees first on the home screen, so that only one appears at a time. After the
/// screen opens or a popup closes, it calls the interrupters in order until one shows something.
/// </summary>
public sealed class HomeScreenAuthorityController : IService, IDisposable
{
    readonly CachedService<UIController> _ui = new();
    readonly CachedService<EventsController> _calendar = new();

    /// <summary>
    /// Whether no more offers appear until the next match starts. Set by an offer, a new hero, or a visit to
    /// <see cref="XPRoadScreenView"/>.
    /// </summary>
    bool _skipsOffers;

    /// <summary>Raised when the interrupters have been called, with true if none of them showed anything.</summary>
    public event Action<bool>? AuthorityCheckCompleted;

    /// <summary>
    /// Functions that show something on the home screen and return true, or return false if they have nothing to show. Rewards
    /// come before new features.
    /// </summary>
    public IReadOnlyList<Func<bool>> HomeScreenInterrupters { get; init; } =
    [
        TryInterruptWith<SaveWarningController>,
        TryInterruptWith<DataSavingController>,
        TryInterruptWith<GameplayController>,
        TryInterruptWith<GameplayMilestonesController>,
        TryInterruptWith<KillToWinController>,
        TryInterruptWith<TeamBattleController>,
        TryInterruptWith<SkinNotificationController>,
        TryInterruptWith<ChestsController>,
        TryInterruptWith<BattleRoyaleMainMenuController>,
        () => ServiceController.Get<PowersChestController>().TryForceFtueChest(),
        TryInterruptWith<ChestroomController>,
        () => ServiceController.TryGet<WorldFlowController>()?.OnMainMenuOpened() is true,
        TryInterruptWith<JourneyFlowController>,
        TryInterruptWith<SeasonPassHomeController>,
        TryInterruptWith<CollectToWinController>,
        TryInterruptWith<XPRoadController>,
    ];

    /// <summary>
    /// Functions like <see cref="HomeScreenInterrupters"/>, but for offers. Only one offer appears between two matches.
    /// </summary>
    public IReadOnlyList<Func<bool>> OfferInterrupters { get; init; } =
    [
        TryInterruptWith<SkipitsIntroController>,
        TryInterruptWith<DynamicSpecialOfferController>,
        TryInterruptWith<SpecialOfferController>,
        TryInterruptWith<CharacterOutfitsController>,
        TryInterruptWith<FakeInviteController>,
        TryInterruptWith<LocalNotificationManager>,
    ];

    public void OnServiceInitialize()
    {
        _ui.Get().ScreenOpened += OnScreenOpened;
        _ui.Get().PopupClosed += OnPopupClosed;
        EventBus.HomeScreenInterruptionPending += ShowNextInterruption;
        EventBus.GameStartedAllModes += OnGameStarted;
        EventBus.CharacterLevelChanged += OnCharacterLevelChanged;
        AuthorityCheckCompleted += OnAuthorityCheckCompleted;
    }

    public void Dispose()
    {
        EventBus.HomeScreenInterruptionPending -= ShowNextInterruption;
        EventBus.GameStartedAllModes -= OnGameStarted;
        EventBus.CharacterLevelChanged -= OnCharacterLevelChanged;
        if (_ui.TryGet() is not { } ui)
            return;
        ui.ScreenOpened -= OnScreenOpened;
        ui.PopupClosed -= OnPopupClosed;
    }

    void OnScreenOpened(UIScreenView screen)
    {
        _skipsOffers |= screen is XPRoadScreenView;
        DelayedCall.NextFrame(ShowNextInterruption, owner: _ui.Get());
    }

    void OnPopupClosed(UIPopupView popup) =>
        DelayedCall.NextFrame(ShowNextInterruption, owner: _ui.Get());

    void OnGameStarted(GameMode mode) => _skipsOffers = false;

    void OnCharacterLevelChanged(CharacterModel character) => _skipsOffers |= character.Level == 1;

    /// <summary>Calls the interrupters until one shows something, unless a popup or another screen is open.</summary>
    void ShowNextInterruption()
    {
        if (_ui.Get() is not { CurrentScreen: HomeScreenView, CurrentPopup: null })
            return;
        _calendar.Get().ForceUpdate();
        var isQuiet = !HomeScreenInterrupters.Any(TryInterrupt) && !TryShowOffer();
        Safely.Raise(AuthorityCheckCompleted, isQuiet);
    }

    bool TryShowOffer()
    {
        if (_skipsOffers)
            return false;
        return _skipsOffers = OfferInterrupters.Any(TryInterrupt);
    }

    /// <summary>Updates the button that shows the player's rank. It animates new points, which a popup would hide.</summary>
    static void OnAuthorityCheckCompleted(bool wasNothingShown)
    {
        if (wasNothingShown)
            ServiceController.Get<XPRoadController>().RefreshHomeButton();
    }

    static bool TryInterruptWith<T>()
        where T : class, IHomeScreenInterrupter =>
        ServiceController.TryGet<T>()?.CheckAndShow() is true;

    static bool TryInterrupt(Func<bool> interrupter)
    {
        try
        {
            return interrupter();
        }
        catch (Exception e)
        {
            Log.Error("Something could not greet the player at home", e);
            return false;
        }
    }
}
