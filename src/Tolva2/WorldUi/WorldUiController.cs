using Tolva2.Screens;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Controls what the player sees and does on the world map: celebrates conquests, asks for the next country and handles clicks.
/// Everything is saved before it is shown, so animations can be skipped or fail without harm.
/// </summary>
public sealed partial class WorldUiController : Component, IService
{
    const float AutoNavigateDelay = 0.3f;

    /// <summary>Time in which the player sees the map before the log of attacks opens over it.</summary>
    const float SecondsBeforeAttackLog = 1;

    readonly CachedService<UIController> _ui = new();
    readonly CachedService<NavBarController> _navBar = new();
    readonly CachedService<WorldQuestController> _quests = new();
    readonly CachedService<WorldController> _world = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldFixedOrderController> _fixedOrder = new();
    readonly CachedService<WorldMapView> _map = new();
    readonly CachedService<WorldCameraController> _camera = new();
    readonly CachedService<WorldContinentMapView> _continentMap = new();
    readonly CachedService<WorldEventBus> _worldEvents = new();

    WorldScreenView _screen = null!;
    Show _show = null!;
    ConquestCelebration _celebration = null!;
    WorldOpenModel _visit = new();

    /// <summary>Whether the player is leaving the map for a match. Clicks are ignored then.</summary>
    bool _isLeaving;

    /// <summary>Whether the icon on the map's tab in the nav bar says that there is a quest.</summary>
    bool _isQuestAnnounced;

    bool IsQuestAvailable => _quests.Get().LatestQuest is { IsOver: false };

    /// <summary>Whether the countries come in a fixed order, so that the player has no choice.</summary>
    bool HasFixedCountryOrder => _fixedOrder.Get().IsEnabledAndApplied;

    public void OnServiceInitialize()
    {
        _world.Get().Opened += OnWorldOpened;
        _simulation.Get().Change += OnSimulationChanged;
        var mapInput = ServiceController.Get<WorldMapInputController>();
        mapInput.Click += OnMapTapped;
        mapInput.IsCountryClickable = IsCountryClickable;
        _map.Get().QuestIndicatorView.Click += OnQuestIndicatorClicked;
        StartRoutine(PrepareFirstMapVisit());
    }

    protected override void OnDestroyed()
    {
        _world.TryGet()?.Opened -= OnWorldOpened;
        _simulation.TryGet()?.Change -= OnSimulationChanged;
    }

    /// <summary>Updates the icon in the nav bar when the time for a quest is up.</summary>
    protected override void OnUpdate()
    {
        if (_isQuestAnnounced && !IsQuestAvailable)
            UpdateNotificationIcon();
    }

    /// <summary>Prepares the map while the player is on the home screen, so that it opens fast.</summary>
    IEnumerator<Wait> PrepareFirstMapVisit()
    {
        yield return Wait.Until(() => _ui.Get().CurrentScreen is HomeScreenView);
        yield return Wait.NextFrame;
        EnsureScreenInitialized();
        // Copied below, because the player can win or lose countries before all pictures are drawn.
        var flags = _simulation
            .Get()
            .LocalPlayer.Countries.Select(WorldUpgradeIndicatorView.GetFlagPicture);
        StartRoutine(Atlas.PredrawPictures([.. flags], WorldUpgradeIndicatorView.PoleHeight));
    }

    /// <summary>Shows the current state of the world. Stops an animation that is still playing.</summary>
    public void UpdateView() =>
        _show.Play(() =>
            _visit.OpenType switch
            {
                WorldWorldOpenTypes.Choose => ShowConquestAndCountryChoice(),
                WorldWorldOpenTypes.ChooseInstantly => ShowCountryChoice(),
                WorldWorldOpenTypes.RewardForLastQuest => ShowQuestReward(),
                _ => ShowMapForBrowsing(),
            }
        );

    /// <summary>Lets the player's character hop to the chosen country. Clicks are ignored from now on.</summary>
    public void StartCharacterHopTo(WorldV3CountryModel country)
    {
        _isLeaving = true;
        _camera.Get().SetMobileTouchEnabled(false);
        _screen.HideCountryChoicePrompt();
        _map.Get().HidePickIndicatorsExceptFor(country);
        if (_map.Get().GetCountryView(country) is { } view)
            _map.Get()
                .AnimateHopSkinTo(view)
                .Forget("The animation of the hop to the next country");
    }

    /// <summary>Shows an icon on the map's tab in the nav bar if opponents have attacked, or if there is a quest.</summary>
    public void UpdateNotificationIcon()
    {
        var wasAttacked = _simulation.Get().StateModel.AttackLogPendingEntries.Count > 0;
        _isQuestAnnounced = IsQuestAvailable;
        _navBar
            .Get()
            .SetNotificationActive<WorldScreenView>(
                wasAttacked || _isQuestAnnounced,
                wasAttacked ? NotificationIconType.ShieldBroken : NotificationIconType.Default
            );
    }

    /// <summary>Called when clouds start to cover the map before a match. Ignores all clicks from now on.</summary>
    public void LockInputAndFadeOut()
    {
        _isLeaving = true;
        _camera.Get().SetMobileTouchEnabled(false);
        // A popup that was opened while the character hopped would cover the match.
        _ui.Get().ClosePopup(_ui.Get().CurrentPopup, notifyPopupClosed: true, useTransition: true);
        _screen.FadeOut();
    }

    void OnWorldOpened(bool isOpen, WorldOpenModel openModel)
    {
        _visit = openModel;
        if (!isOpen)
        {
            _map.Get().SetEnabled(false);
            UpdateNotificationIcon();
            return;
        }
        _isLeaving = false;
        EnsureScreenInitialized();
        _ui.Get().OpenScreenSync<WorldScreenView>(transitionParams: openModel.UITransitionParams);
        UpdateView();
    }

    void OnSimulationChanged()
    {
        if (_map.Get().IsEnabled && !_isLeaving)
            UpdateView();
    }

    void EnsureScreenInitialized()
    {
        if (_screen.IsAlive())
            return;
        _screen = _ui.Get().GetScreenSync<WorldScreenView>()!;
        _show = new(_screen, onFailure: OnMapAnimationFailed);
        _celebration = new(_screen, _show);
        _screen.Closed += _world.Get().Close;
        _screen.BackClick += OnBackClicked;
        _screen.SkipClick += Skip;
        _screen.UpgradePanel.CloseClick += CloseUpgradePanel;
        _screen.UpgradePanel.NavigateClick += SwitchUpgradePanelCountry;
    }

    /// <summary>
    /// Opens the home screen, or the settings if the player must choose a country first, because another match in the conquered
    /// country would not count.
    /// </summary>
    void OnBackClicked()
    {
        if (_isLeaving)
            return;
        if (_visit.AsksForNextCountry)
            EventBus.FireSettingsClick();
        else
            ServiceController.Get<HomeController>().Open();
    }

    /// <summary>Skips the celebrations, and shows the map as it is after them.</summary>
    void Skip()
    {
        if (_visit.UnlockContinent is not null)
            _worldEvents.Get().FireContinentShown();
        _visit.OpenType = _visit.AsksForNextCountry
            ? WorldWorldOpenTypes.ChooseInstantly
            : WorldWorldOpenTypes.Default;
        _visit.UnlockContinent = null;
        UpdateView();
    }

    /// <summary>Continues without the animation, so that the player can still choose a country or use the map.</summary>
    void OnMapAnimationFailed()
    {
        if (_visit.OpenType is WorldWorldOpenTypes.Choose or WorldWorldOpenTypes.RewardForLastQuest)
            Skip();
        else if (_visit.AsksForNextCountry)
            AskForNextCountry();
        else
            _camera.Get().SetMobileTouchEnabled(true);
    }

    async Task ShowConquestAndCountryChoice()
    {
        EnableAndUpdateMap();
        _camera.Get().SetMobileTouchEnabled(false);
        _map.Get().SetChoosableCountriesAndFocusCamera();
        await _celebration.Play(_visit.CurrentFillingCountry!, _visit);
        await _show.WaitFor(_screen.ContinentHudView.ToggleShow(false, isAnimated: true));
        AskForNextCountry();
    }

    /// <summary>Celebrates the country that the player has won with a quest, then lets the player look around.</summary>
    async Task ShowQuestReward()
    {
        EnableAndUpdateMap();
        _camera.Get().SetMobileTouchEnabled(false);
        if (_quests.Get().LatestQuest is { Country: var country })
        {
            _camera.Get().SetLookAt(country.Position, WorldCameraZoomLevels.Mid);
            await _celebration.Play(country, _visit);
        }
        _visit.OpenType = WorldWorldOpenTypes.Default;
        EnableMapBrowsing();
        _map.Get().AppearCountryIndicators();
        await ShowUnseenAttacks();
    }

    Task ShowCountryChoice()
    {
        EnableAndUpdateMap();
        _map.Get().SetChoosableCountriesAndFocusCamera();
        AskForNextCountry();
        return Task.CompletedTask;
    }

    async Task ShowMapForBrowsing()
    {
        EnableMapBrowsing();
        var questToRetry =
            _visit.WasQuestFailed && IsQuestAvailable ? _quests.Get().LatestQuest : null;
        _camera
            .Get()
            .SetLookAt(
                questToRetry?.Country.Position ?? _map.Get().GetCurrentCountryCameraPosition(),
                WorldCameraZoomLevels.Mid
            );
        // The log would cover the quest that the player may want to try again. It opens at the next visit.
        if (questToRetry is not null)
            return;
        await _show.Pause(SecondsBeforeAttackLog);
        await ShowUnseenAttacks();
    }

    /// <summary>Opens the log of new attacks, as soon as nothing else covers the map.</summary>
    async Task ShowUnseenAttacks()
    {
        await _show.WaitUntil(() => _screen.IsMapUnobstructed);
        if (!_isLeaving)
            _screen.TryShowActivityLogPanel();
    }

    /// <summary>Lets the player move the map and look around, without a choice to make.</summary>
    void EnableMapBrowsing()
    {
        EnableAndUpdateMap();
        _screen.ShowForBrowsing();
        _celebration.ShowContinentProgress(_visit);
        _camera.Get().ResetBoundaries();
        _map.Get().MarkCurrentCountry();
        _map.Get().MarkQuestCountry(_quests.Get().GetCurrentQuest());
        _camera.Get().SetMobileTouchEnabled(true);
    }

    /// <summary>
    /// Asks the player for the next country. An error in one step must not stop the others, because the game cannot continue
    /// without the choice.
    /// </summary>
    void AskForNextCountry()
    {
        Safely.Run(
            () => _camera.Get().SetMobileTouchEnabled(!HasFixedCountryOrder, allowTap: true),
            "Letting the player click the map"
        );
        Safely.Run(
            () => _screen.ShowForCountryChoice(!HasFixedCountryOrder),
            "Asking the player for the next country"
        );
        if (HasFixedCountryOrder && WorldFixedOrderController.Config.AutoNavigate)
            DelayedCall.After(AutoNavigateDelay, AutoNavigateToNextCountry, owner: this);
        else
            Safely.Run(
                () => _map.Get().ShowChoosableCountriesPickIndicators(),
                "Marking the countries that the player can choose"
            );
    }

    void AutoNavigateToNextCountry()
    {
        if (_visit.ChoosableCountries is [var next, ..])
            _world.Get().OnFillCountryClicked(next, isAutomated: true);
    }

    void EnableAndUpdateMap()
    {
        var map = _map.Get();
        map.SetEnabled(true);
        map.WorldOpenModel = _visit;
        map.Clear();
        map.UpdateView();
        _continentMap.Get().UpdateView();
    }
}
