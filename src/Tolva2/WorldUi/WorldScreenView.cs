using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WorldUi;

/// <summary>
/// Screen over the map. It asks for the next country, and shows the way to the next continent, the player's shields and the
/// earnings of the player's countries.
/// </summary>
public sealed class WorldScreenView : UIScreenView
{
    const float FadeSeconds = 0.2f;

    /// <summary>Free space around the cards at the bottom.</summary>
    const float CardMargin = 24;

    /// <summary>Height of the player's balances, which are at the top of the window.</summary>
    const float HeaderHeight = 112;

    /// <summary>Drawing order of the shields while the log of attacks is open, so that the player sees them break.</summary>
    const int OrderOverLog = 100;

    readonly CachedService<NavBarController> _navBar = new();
    readonly CachedService<HeaderView> _header = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldMapView> _map = new();

    /// <summary>Asks for the next country.</summary>
    readonly Element _choicePrompt;
    readonly Element _shieldLayer;
    readonly WindowEdgeFrame _cardFrame;

    /// <summary>The cards with the next continent and the earnings.</summary>
    readonly Element _cards;
    readonly WorldClaimPanelView _earnings;
    readonly Button _skipArea;
    float _cardsBottom;

    public WorldScreenView()
    {
        var kit = new UiKit();
        ShieldPanel = new WorldShieldCollectionPanelView(kit).At(TopRight, -40, -150);
        ShieldPanel.Object.IsActive = false;
        ShieldPanel.ShieldClick += ToggleActivityLogPanel;
        ShieldPanel.RvClick += StartRewardedBreakForShield;
        _shieldLayer = kit.Layers(WindowEdgeFrame.MakeForMenu(HeaderHeight, ShieldPanel));
        _shieldLayer.FillParent();
        _cards = kit.Layers(
            ContinentHudView = new WorldContinentHudView(kit).At(Vector2.Zero),
            _earnings = new WorldClaimPanelView(kit).At(BottomRight)
        );
        _cardFrame = WindowEdgeFrame.MakeForMenu(topBarHeight: 0, _cards);
        UpgradePanel = new WorldUpgradePanelView(kit).At(
            Bottom,
            y: NavBarController.BarHeight + CardMargin
        );
        UpgradePanel.Object.IsActive = false;
        _choicePrompt = kit.Text("WhereNext", TextStyles.Subtitle(64), 900).On(Top, y: -200);
        _skipArea = new Button("Anywhere");
        _skipArea.SetSize(Camera.CanvasSize);
        _skipArea.Click += () => Safely.Raise(SkipClick);
        SetContent(kit.Layers(_cardFrame, _shieldLayer, _choicePrompt, UpgradePanel, _skipArea));
    }

    /// <summary>Raised when the player clicks to skip an animation.</summary>
    public event Action? SkipClick;

    public event Action? BackClick;

    public WorldContinentHudView ContinentHudView { get; internal set; }

    public WorldShieldCollectionPanelView ShieldPanel { get; }

    public WorldUpgradePanelView UpgradePanel { get; }

    /// <summary>Whether nothing covers the map except for this screen and the log of attacks.</summary>
    public bool IsMapUnobstructed =>
        UIController.TopmostView is WorldScreenView or WorldActivityLogPopupView;

    WorldActivityLogPopupView? Log => UIController.CurrentPopup as WorldActivityLogPopupView;

    bool HasUnseenAttacks => _simulation.Get().StateModel.AttackLogPendingEntries.Count > 0;

    protected override bool BlocksInputDuringTransition => false;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        ServiceController.Get<LevelProgressController>().Hide(instantly: true);
        ServiceController.Get<LightController>().SetLight(LightIds.World);
        _simulation.Get().ShieldReplenish += RefreshShieldCount;
        base.Open(useTransition, transitionParams);
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        _simulation.Get().ShieldReplenish -= RefreshShieldCount;
        var light = ServiceController.Get<LightController>();
        if (light.CurrentLightId == LightIds.World)
            light.SetLight(LightIds.Home);
        base.Close(useTransition, transitionParams);
    }

    /// <summary>Opens the log if it has attacks that the player has not seen. A log that is already open is replaced.</summary>
    public void TryShowActivityLogPanel()
    {
        if (!HasUnseenAttacks)
            return;
        UIController.ClosePopup(Log, notifyPopupClosed: false, useTransition: false);
        ShowActivityLogPanel();
    }

    public override void GoBack() => Safely.Raise(BackClick);

    /// <summary>Hides everything over the map during an animation. A click anywhere skips the animation.</summary>
    public void ShowOnlyMap()
    {
        ArrangeLayout(hasNavBar: false);
        _skipArea.Object.IsActive = true;
        _map.Get().PlayerBubbleIndicatorView.SetVisible(false);
    }

    /// <summary>
    /// Shows only the question which country comes next. The player's shields are hidden, because the opponents' shields matter
    /// now.
    /// </summary>
    /// <param name="hasChoice">False if the order of the countries is fixed. The question is hidden then.</param>
    public void ShowForCountryChoice(bool hasChoice)
    {
        ArrangeLayout(hasNavBar: false);
        _cards.Object.IsActive = false;
        if (hasChoice)
            _choicePrompt.PopIn();
    }

    public void HideCountryChoicePrompt() => _choicePrompt.ShrinkAndHide();

    public void ShowForBrowsing()
    {
        ArrangeLayout(hasNavBar: true);
        _header.Get().Show();
        Tweens.Kill(ShieldPanel);
        ShieldPanel.Object.IsActive = true;
        ShieldPanel.Object.LocalScale = Vector3.One;
        RefreshShieldCount();
    }

    /// <summary>Shows the upgrades of a country, in place of the cards at the bottom.</summary>
    public void ShowUpgradePanel(WorldV3CountryUpgradeModel country, int slideDirection = 0)
    {
        _cards.Object.IsActive = false;
        UpgradePanel.Show(country, slideDirection);
    }

    public void HideUpgradePanel()
    {
        if (!UpgradePanel.Object.IsActive)
            return;
        UpgradePanel.ShrinkAndHide();
        _cards.Object.IsActive = true;
    }

    public void FadeOut() => this.FadeTo(0, FadeSeconds);

    protected override void OnOpened()
    {
        base.OnOpened();
        ServiceController.Get<MainCameraController>().Disable();
    }

    protected override void OnUpdate()
    {
        _simulation.Get().TryReplenishShields();
        PlaceCards();
    }

    void ArrangeLayout(bool hasNavBar)
    {
        Alpha = 1;
        foreach (var part in (ReadOnlySpan<Element>)[_choicePrompt, _skipArea, UpgradePanel])
            part.Object.IsActive = false;
        _cards.Object.IsActive = true;
        _earnings.Object.IsActive = hasNavBar && WorldEconomyController.AreOfflineEarningsEnabled;
        _map.Get().PlayerBubbleIndicatorView.SetVisible(true);
        if (hasNavBar)
        {
            _navBar.Get().Show();
            _navBar.Get().SetTabActive<WorldScreenView>();
            return;
        }
        _navBar.Get().Hide(clean: true);
        _header.Get().Hide();
        ShieldPanel.ShrinkAndHide();
    }

    /// <summary>Places the cards beside the nav bar, or above it if there is too little space.</summary>
    void PlaceCards()
    {
        var scale = _cardFrame.Object.LocalScale.X;
        var widthBesideBar = (FullWidthElement.WindowWidth - _navBar.Get().Width) / 2 / scale;
        var fitsBesideBar = widthBesideBar >= WorldContinentHudView.CardSize.X + 2 * CardMargin;
        var bottom = CardMargin + (fitsBesideBar ? 0 : NavBarController.BarHeight / scale);
        if (bottom == _cardsBottom)
            return;
        _cardsBottom = bottom;
        _cards.FillParent(new(CardMargin, 0, CardMargin, bottom));
    }

    void RefreshShieldCount() => RefreshShieldCount(instantly: false);

    /// <summary>
    /// Shows the shields that the player had before the attacks that the log has not shown yet. The log then removes them one by
    /// one. Shields that came back meanwhile appear at the end.
    /// </summary>
    void RefreshShieldCount(bool instantly)
    {
        if (Log is { IsShowingAttacks: true })
            return;
        var state = _simulation.Get().StateModel;
        var broken = state.AttackLogPendingEntries.Count(entry =>
            entry.Type == WorldAttackLogEntryTypes.Attack
        );
        ShieldPanel.SetShields(
            Math.Min(state.LocalPlayer.Shields + broken, WorldV3PlayerModel.MaxShields),
            instantly
        );
        ShieldPanel.SetInteractable(state.WasPlayerAttacked);
    }

    /// <summary>Called when the player clicks the shields. They are in front of the log, so a second click closes it.</summary>
    void ToggleActivityLogPanel()
    {
        if (Log is { } log)
            log.GoBack();
        else
            ShowActivityLogPanel();
    }

    void ShowActivityLogPanel()
    {
        if (UIController.OpenPopup<WorldActivityLogPopupView>() is not { } log)
            return;
        TrackingHelper.TrackShow($"{Placement.world_activity_log}");
        _shieldLayer.Order = OrderOverLog;
        log.ShieldBreak += ShieldPanel.DecrementShields;
        log.AllAttacksShown += RefreshShieldCount;
        log.GoldenShieldBought += RefreshShieldCount;
        log.Closing += () =>
        {
            _shieldLayer.Order = null;
            RefreshShieldCount(instantly: true);
        };
    }

    /// <summary>Gives the player a shield in return for a ticket or for waiting a few seconds.</summary>
    void StartRewardedBreakForShield()
    {
        Content.IsInteractive = false;
        var order = _shieldLayer.Order;
        // Without a ticket, the player waits a few seconds on a screen that must cover the shields too.
        if (!ZandorHalvexWrapper.HasTicket)
            _shieldLayer.Order = null;
        ServiceController
            .Get<ZandorHalvexWrapper>()
            .ShowRVOrConsumeSkipIts(
                isEarned =>
                {
                    Content.IsInteractive = true;
                    _shieldLayer.Order = order;
                    if (!isEarned)
                        return;
                    _simulation.Get().AddUserShields(1, forceResetLastReplenishedDate: true);
                    ShieldPanel.PlayAddShieldFromRv().Forget("The animation of a new shield");
                },
                order is null ? Placement.worldv3_shield_hud : Placement.worldv3_shield_activity,
                ShieldPanel
            );
    }
}
