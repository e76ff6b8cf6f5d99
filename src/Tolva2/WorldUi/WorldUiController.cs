using Tolva2.Screens;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Leads through a visit to the map: shows what was conquered, lets the player choose where to go, and answers his taps. Whatever
/// it shows is stored already, so each show can be passed over, and one that fails ends with the same choice.
/// </summary>
public sealed partial class WorldUiController : Component, IService
{
    const float AutoNavigateDelay = 0.3f;

    /// <summary>Whoever comes sees the map before the log of attacks lies over it.</summary>
    const float SecondsBeforeAttackLog = 1;

    readonly CachedService<UIController> _ui = new();
    readonly CachedService<NavBarController> _navBar = new();
    readonly CachedService<WorldQuestController> _quests = new();
    readonly CachedService<WorldController> _world = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldContinentController> _continents = new();
    readonly CachedService<WorldFixedOrderController> _fixedOrder = new();
    readonly CachedService<WorldMapView> _map = new();
    readonly CachedService<WorldCameraController> _camera = new();
    readonly CachedService<WorldMapInputController> _mapInput = new();
    readonly CachedService<WorldContinentMapView> _continentMap = new();
    readonly CachedService<WorldEventBus> _worldEvents = new();

    WorldScreenView _screen = null!;
    Show _show = null!;
    WorldOpenModel _visit = new();

    /// <summary>The next country is chosen, and nothing can be pressed until its match begins.</summary>
    bool _isLeaving;

    /// <summary>The order of countries is given, so the player has nothing to decide.</summary>
    bool HasFixedCountryOrder => _fixedOrder.TryGet() is { IsEnabledAndApplied: true };

    public void OnServiceInitialize()
    {
        _world.Get().Opened += OnWorldOpened;
        _simulation.Get().Change += OnSimulationChanged;
        _mapInput.Get().Click += OnMapTapped;
        _mapInput.Get().IsCountryClickable = IsCountryClickable;
        _map.Get().QuestIndicatorView.Click += OnQuestIndicatorClicked;
        StartRoutine(PrepareFirstMapVisit());
    }

    protected override void OnDestroyed()
    {
        _world.TryGet()?.Opened -= OnWorldOpened;
        _simulation.TryGet()?.Change -= OnSimulationChanged;
    }

    /// <summary>Whoever looks elsewhere has done with the country.</summary>
    protected override void OnUpdate()
    {
        if (
            _map.TryGet()?.HighlightedCountry is { } country
            && !_camera.Get().IsAnimating
            && !_camera.Get().Camera.GetVisibleBounds().Contains(country.GetCenterPosition())
        )
            CloseUpgradePanel();
    }

    /// <summary>Makes everything for the first visit while the player is still elsewhere, a little in each frame.</summary>
    IEnumerator<Wait> PrepareFirstMapVisit()
    {
        yield return Wait.Until(() => _ui.Get().CurrentScreen is HomeScreenView);
        yield return Wait.NextFrame;
        EnsureScreenInitialized();
        StartRoutine(MapWarmUp.Play());
        // Countries may come and go meanwhile.
        var flags = _simulation
            .Get()
            .LocalPlayer.Countries.Select(WorldUpgradeIndicatorView.GetFlagPicture);
        StartRoutine(Atlas.PredrawPictures([.. flags], WorldUpgradeIndicatorView.PoleHeight));
    }

    /// <summary>Shows the world as it is now, in place of what was being shown.</summary>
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

    /// <summary>The character sets out for the country that was chosen.</summary>
    public void StartCharacterHopTo(WorldV3CountryModel country)
    {
        _isLeaving = true;
        _camera.Get().SetMobileTouchEnabled(false);
        _screen.HideCountryChoicePrompt();
        _map.Get().HidePickIndicatorsExceptFor(country);
        if (_map.Get().GetCountryView(country) is { } view)
            _map.Get().AnimateHopSkinTo(view).Forget("The hop to the next country");
    }

    /// <summary>Calls the player to the map where somebody attacked, or a quest waits.</summary>
    public void UpdateNotificationIcon()
    {
        var wasAttacked = _simulation.Get().StateModel.AttackLogPendingEntries.Count > 0;
        _navBar
            .TryGet()
            ?.SetNotificationActive<WorldScreenView>(
                wasAttacked || _quests.Get().LatestQuest is { IsOver: false },
                wasAttacked ? NotificationIconType.ShieldBroken : NotificationIconType.Default
            );
    }

    /// <summary>Clouds come, and nothing can be pressed any more.</summary>
    public void LockInputAndFadeOut()
    {
        _isLeaving = true;
        _camera.Get().SetMobileTouchEnabled(false);
        // Opened while the character hopped, it would lie over the match.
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
        _screen.Closed += _world.Get().Close;
        _screen.BackClick += OnBackClicked;
        _screen.SkipClick += Skip;
        _screen.UpgradePanel.CloseClick += CloseUpgradePanel;
        _screen.UpgradePanel.NavigateClick += SwitchUpgradePanelCountry;
    }

    /// <summary>Leads home, but not out of a choice: a match for a full country would count for nothing.</summary>
    void OnBackClicked()
    {
        if (_isLeaving)
            return;
        if (_visit.AsksForNextCountry)
            EventBus.FireSettingsClick();
        else
            ServiceController.Get<HomeController>().Open();
    }

    /// <summary>The same map without the celebrations.</summary>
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

    /// <summary>What cannot be shown does not keep the player from choosing.</summary>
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
        await CelebrateConquest(_visit.CurrentFillingCountry!);
        await _show.WaitFor(_screen.ContinentHudView.ToggleShow(false, isAnimated: true));
        AskForNextCountry();
    }

    /// <summary>The country of the quest is the player's. The map stays there while flags are planted.</summary>
    async Task ShowQuestReward()
    {
        EnableAndUpdateMap();
        _camera.Get().SetMobileTouchEnabled(false);
        if (_quests.Get().LatestQuest is { Country: var country })
        {
            _camera.Get().SetLookAt(country.Position, WorldCameraZoomLevels.Mid);
            await CelebrateConquest(country);
        }
        _visit.OpenType = WorldWorldOpenTypes.Default;
        EnableMapBrowsing();
        _map.Get().AppearCountryIndicators();
        await ShowUnseenAttacks();
    }

    async Task CelebrateConquest(WorldV3CountryModel country)
    {
        _screen.ShowOnlyMap();
        ShowContinentProgress();
        await _show.WaitFor(_map.Get().PlayCountryUnlockAnimation(country));
        await AddToProgressBar(country);
        if (_visit.UnlockContinent is { } pending)
        {
            // Drawn while nothing moves: a large continent takes more than a frame.
            WonLandPictures.Continent(pending.Continent).GetRegion();
            await _show.Pause(0.3f);
            await ShowContinentUnlock(pending);
            _visit.UnlockContinent = null;
        }
        if (WorldController.IsInWorldCompletedMode)
            await _show.WaitFor(PlayAnnouncement((cheer, end) => cheer.ShowWorldCompleted(end)));
        await _show.Pause(0.3f);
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
        _camera
            .Get()
            .SetLookAt(
                _visit.WasQuestFailed && _quests.Get().LatestQuest is { IsOver: false } quest
                    ? quest.Country.Position
                    : _map.Get().GetCurrentCountryCameraPosition(),
                WorldCameraZoomLevels.Mid
            );
        await _show.Pause(SecondsBeforeAttackLog);
        await ShowUnseenAttacks();
    }

    /// <summary>Whatever the player has opened over the map meanwhile comes first.</summary>
    async Task ShowUnseenAttacks()
    {
        await _show.WaitUntil(() => _screen.IsMapUnobstructed);
        if (!_isLeaving)
            _screen.TryShowActivityLogPanel();
    }

    /// <summary>The map is the player's, wherever it shows the world.</summary>
    void EnableMapBrowsing()
    {
        EnableAndUpdateMap();
        _screen.ShowForBrowsing();
        ShowContinentProgress();
        _camera.Get().ResetBoundaries();
        _map.Get().MarkQuestCountry(_quests.Get().GetCurrentQuest());
        _camera.Get().SetMobileTouchEnabled(true);
    }

    /// <summary>Each part stands alone, since the game cannot go on without the choice.</summary>
    void AskForNextCountry()
    {
        Safely.Run(
            () => _camera.Get().SetMobileTouchEnabled(!HasFixedCountryOrder, allowTap: true),
            "The hand"
        );
        var only = HasFixedCountryOrder ? _visit.ChoosableCountries[0] : null;
        Safely.Run(() => _screen.ShowForCountryChoice(only), "The question where to go");
        if (HasFixedCountryOrder && WorldFixedOrderController.Config.AutoNavigate)
            DelayedCall.After(AutoNavigateDelay, AutoNavigateToNextCountry, owner: this);
        else
            Safely.Run(
                () => _map.Get().ShowChoosableCountriesPickIndicators(HasFixedCountryOrder),
                "The countries to choose"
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

    /// <summary>A country that is about to be celebrated is not counted yet.</summary>
    void ShowContinentProgress()
    {
        var card = _screen.ContinentHudView;
        var isCounted = _visit.OpenType == WorldWorldOpenTypes.Default;
        var (continent, count, target) = _visit.UnlockContinent is { } pending
            ? (pending.Continent, pending.TargetCount, pending.TargetCount)
            : _continents.Get().GetNextContinentProgress();
        card.ResetCompletedState();
        card.Show(continent, isCounted ? count : count - 1, target, isAnimated: false);
        card.ToggleShow(true, isAnimated: false).Forget("The card of the continent");
    }

    Task AddToProgressBar(WorldV3CountryModel country) =>
        _show.WaitFor(
            _screen.ContinentHudView.AnimateProgressTo(
                _visit.UnlockContinent?.CurrentCount
                    ?? _continents.Get().GetNextContinentProgress().Count,
                country,
                _camera.Get().Camera.WorldToCanvas(country.Position.WithZ(0)),
                playShine: _visit.UnlockContinent is not null
            )
        );

    async Task ShowContinentUnlock(WorldV3PendingContinentUnlockModel pending)
    {
        var (continents, camera, card) = (
            _continentMap.Get(),
            _camera.Get(),
            _screen.ContinentHudView
        );
        continents.StartUnlockAnimation(pending);
        await _show.WaitFor(card.PlayCompletedAnimation());
        await _show.Pause(0.2f);
        continents.PlayFlashAnimation();
        card.ToggleShow(false, isAnimated: true).Forget("The card of the continent");
        await _show.WaitFor(
            Task.WhenAll(
                camera.ZoomOutToOverview(),
                PlayAnnouncement(
                    (cheer, end) => cheer.ShowContinentUnlocked(pending.Continent, end)
                )
            )
        );
        await _show.Pause(0.5f);
        await _show.WaitFor(continents.PlayContinentUnlockAnimation(pending));
        _worldEvents.Get().FireContinentShown();
        await _show.WaitFor(continents.StopFlashAnimation());
        await _show.Pause(0.1f);
        SlideInNextContinentCard();
        await _show.WaitFor(camera.ZoomBackIn());
    }

    static Task PlayAnnouncement(Action<InstantWinController, Action> startAnnouncement)
    {
        var seen = new TaskCompletionSource();
        startAnnouncement(ServiceController.Get<InstantWinController>(), () => seen.TrySetResult());
        return seen.Task;
    }

    void SlideInNextContinentCard()
    {
        var card = _screen.ContinentHudView;
        var (continent, count, target) = _continents.Get().GetNextContinentProgress();
        card.Show(continent, count, target, isAnimated: true);
        card.ResetCompletedState();
        card.ToggleShow(true, isAnimated: true).Forget("The card of the continent");
    }
}
