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
/// Lets one thing at a time greet the player at home. A frame after the home screen opened, or a popup on it closed, the
/// calendar is looked at, and then the checkers are asked in their order until one shows something. Offers come last, and only one
/// between two matches.
/// </summary>
public sealed class HomeScreenAuthorityController : IService, IDisposable
{
    readonly CachedService<UIController> _ui = new();
    readonly CachedService<EventsController> _calendar = new();

    /// <summary>Since the last match began, the player had an offer, met somebody new or was on the road of ranks.</summary>
    bool _skipsOffers;

    /// <summary>True when nobody showed anything.</summary>
    public event Action<bool>? AuthorityCheckCompleted;

    /// <summary>Each shows something and answers true, or does neither. What was won comes before what is next.</summary>
    public IReadOnlyList<Func<bool>> Checkers { get; init; } =
    [
        RunChecker<SaveWarningController>,
        RunChecker<DataSavingController>,
        RunChecker<GameplayController>,
        RunChecker<GameplayMilestonesController>,
        RunChecker<KillToWinController>,
        RunChecker<TeamBattleController>,
        RunChecker<SkinNotificationController>,
        RunChecker<ChestsController>,
        RunChecker<BattleRoyaleMainMenuController>,
        () => ServiceController.TryGet<PowersChestController>()?.TryForceFtueChest() is true,
        RunChecker<ChestroomController>,
        () => ServiceController.TryGet<WorldFlowController>()?.OnMainMenuOpened() is true,
        RunChecker<JourneyFlowController>,
        RunChecker<SeasonPassHomeController>,
        RunChecker<CollectToWinController>,
        RunChecker<XPRoadController>,
    ];

    /// <summary>The same for what nobody has asked for. All of it can wait for the next match.</summary>
    public IReadOnlyList<Func<bool>> OfferCheckers { get; init; } =
    [
        RunChecker<SkipitsIntroController>,
        RunChecker<DynamicSpecialOfferController>,
        RunChecker<SpecialOfferController>,
        RunChecker<CharacterOutfitsController>,
        RunChecker<FakeInviteController>,
        RunChecker<LocalNotificationManager>,
    ];

    public void OnServiceInitialize()
    {
        _ui.Get().ScreenOpened += OnScreenOpened;
        _ui.Get().PopupClosed += OnPopupClosed;
        EventBus.HomeScreenCheckRequested += RunCheckers;
        EventBus.GameStartedAllModes += OnGameStarted;
        EventBus.CharacterLevelChanged += OnCharacterLevelChanged;
        AuthorityCheckCompleted += OnAuthorityCheckCompleted;
    }

    public void Dispose()
    {
        EventBus.HomeScreenCheckRequested -= RunCheckers;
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
        DelayedCall.NextFrame(RunCheckers, owner: _ui.Get());
    }

    void OnPopupClosed(UIPopupView popup) => DelayedCall.NextFrame(RunCheckers, owner: _ui.Get());

    void OnGameStarted(GameMode mode) => _skipsOffers = false;

    void OnCharacterLevelChanged(CharacterModel character) => _skipsOffers |= character.Level == 1;

    /// <summary>Whatever is open already has its turn; the next one comes when it closes.</summary>
    void RunCheckers()
    {
        if (_ui.Get() is not { CurrentScreen: HomeScreenView, CurrentPopup: null })
            return;
        _calendar.TryGet()?.ForceUpdate();
        var isQuiet = !Checkers.Any(TryShow) && !TryShowOffer();
        Safely.Raise(AuthorityCheckCompleted, isQuiet);
    }

    bool TryShowOffer()
    {
        if (_skipsOffers)
            return false;
        return _skipsOffers = OfferCheckers.Any(TryShow);
    }

    /// <summary>Stars that fly to the ranks would be lost behind a popup.</summary>
    static void OnAuthorityCheckCompleted(bool wasNothingShown)
    {
        if (wasNothingShown)
            ServiceController.TryGet<XPRoadController>()?.RefreshHomeButton();
    }

    static bool RunChecker<T>()
        where T : class, IHomeScreenChecker =>
        ServiceController.TryGet<T>()?.CheckAndShow() is true;

    static bool TryShow(Func<bool> checker)
    {
        try
        {
            return checker();
        }
        catch (Exception e)
        {
            Log.Error("Something could not greet the player at home", e);
            return false;
        }
    }
}
