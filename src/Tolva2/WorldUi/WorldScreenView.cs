using Tolva2.Breaks;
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

    /// <summary>Distance of the continent's card from the nav bar, or from the lower edge if there is no nav bar.</summary>
    const float CardOffsetY = 110;
    const float CornerMargin = 40;
    const float CardSpacing = 24;

    /// <summary>
    /// How far the backgrounds of the cards beside the nav bar reach beyond their content, so that they are as high as the bar and stand on
    /// the edge of the window too.
    /// </summary>
    static readonly Insets EdgeCardPadding = new(0, Top: 18, 0, Bottom: 80);

    /// <summary>Scale of the cards beside the nav bar, so that their text can be read from a distance.</summary>
    const float CornerCardScale = 1.15f;

    /// <summary>Height of the content of these cards above the edge of the window. Their upper edges are as high as the bar's.</summary>
    const float CornerCardOffsetY = -6;
    const float ChoicePromptHeight = 190;

    /// <summary>How much larger the dark box of the prompt is than its text.</summary>
    static readonly Vector2 PromptBoxPadding = new(96, 44);

    /// <summary>Height of the area at the top of a wide window, with balances and shields, that markers leave free.</summary>
    const float TopMarginBelowWallet = 190;

    /// <summary>The same in a tall window, where the shields stand below the balances.</summary>
    const float TopMarginBelowShields = 350;

    /// <summary>Height of the area at the top that markers leave free while the player is asked for the next country.</summary>
    const float TopMarginBelowPrompt = 300;
    const float BelowHeader = -150;

    /// <summary>Position of the shields in a wide window, where they stand in line with the player's balances.</summary>
    const float BesideHeader = -68;

    /// <summary>Drawing order of the shields while the log of attacks is open, so that the player sees them break.</summary>
    const int OrderOverLog = 100;

    readonly CachedService<NavBarController> _navBar = new();
    readonly CachedService<HeaderView> _header = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldMapView> _map = new();

    /// <summary>Asks for the next country. Its dark box separates the text from white countries behind it.</summary>
    readonly Element _choicePrompt;
    readonly Image _promptBox;
    readonly Label _promptText;
    readonly Element _shieldLayer;
    readonly Element _continentCard;
    readonly Element _earnings;
    readonly WorldClaimPanelView _claimPanel;
    readonly Button _skipArea;
    bool _hasNavBar;
    (float Window, float Bar) _layoutWidths;

    public WorldScreenView()
    {
        var kit = new UiKit();
        var corner = WindowEdgeFrame.MakeForMenu(
            topBarHeight: 30,
            ShieldPanel = new WorldShieldCollectionPanelView(kit).At(
                TopRight,
                -CornerMargin,
                BelowHeader
            )
        );
        ShieldPanel.Object.IsActive = false;
        ShieldPanel.ShieldClick += ToggleActivityLogPanel;
        ShieldPanel.RvClick += StartRewardedBreakForShield;
        _shieldLayer = kit.Layers(corner);
        _shieldLayer.FillParent();
        var frame = new FullWidthElement("Frame");
        frame.Add(
            _continentCard = kit.Layers(
                ContinentHudView = new WorldContinentHudView(kit).At(Bottom)
            )
        );
        frame.Add(_earnings = kit.Layers(_claimPanel = new WorldClaimPanelView(kit).At(Bottom)));
        _claimPanel.Height = ContinentHudView.Height;
        _continentCard.FillParent();
        _earnings.FillParent();
        UpgradePanel = new WorldUpgradePanelView(kit).At(
            Bottom,
            y: NavBarController.BarHeight + CardSpacing
        );
        UpgradePanel.Object.IsActive = false;
        _promptBox = kit.Icon(ControlPictures.RoundedBox(Palette.Ink.WithAlpha(0.9f), 44), 0);
        _promptText = kit.Headline("WhereNext");
        _promptText.Height = ChoicePromptHeight;
        _choicePrompt = kit.Layers(_promptBox, _promptText).On(Top, y: -200);
        _skipArea = new Button("Anywhere");
        _skipArea.SetSize(Camera.CanvasSize);
        _skipArea.Click += () => Safely.Raise(SkipClick);
        SetContent(kit.Layers(frame, _shieldLayer, _choicePrompt, UpgradePanel, _skipArea));
    }

    float NavBarWidth => _navBar.Get().Width;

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

    /// <summary>Whether the player must click on the next country.</summary>
    bool AsksForNextCountry => !_hasNavBar && !_continentCard.Object.IsActive;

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
        ArrangeLayout(hasNavBar: false, hasContinentCard: false);
        _promptBox.SetSize(_promptText.TextSize + PromptBoxPadding);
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
        _continentCard.Object.IsActive = _earnings.Object.IsActive = false;
        UpgradePanel.Show(country, slideDirection);
    }

    public void HideUpgradePanel()
    {
        if (!UpgradePanel.Object.IsActive)
            return;
        UpgradePanel.ShrinkAndHide();
        _continentCard.Object.IsActive = true;
        _earnings.Object.IsActive = WorldEconomyController.AreOfflineEarningsEnabled;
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
        if (_layoutWidths == (FullWidthElement.WindowWidth, NavBarWidth))
            return;
        PlaceBottomCards();
        if (AsksForNextCountry)
            _map.Get().SetCameraToLastFocus();
    }

    void ArrangeLayout(bool hasNavBar, bool hasContinentCard = true)
    {
        Alpha = 1;
        foreach (var part in (ReadOnlySpan<Element>)[_choicePrompt, _skipArea, UpgradePanel])
            part.Object.IsActive = false;
        _continentCard.Object.IsActive = hasContinentCard;
        _earnings.Object.IsActive = hasNavBar && WorldEconomyController.AreOfflineEarningsEnabled;
        _hasNavBar = hasNavBar;
        _map.Get().PlayerBubbleIndicatorView.SetVisible(true);
        PlaceBottomCards();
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

    /// <summary>Places the cards in the lower corners of a wide window, or side by side on the nav bar of a tall one.</summary>
    void PlaceBottomCards()
    {
        _layoutWidths = (FullWidthElement.WindowWidth, NavBarWidth);
        var isWide = SplitView.FitsSideBySide(FullWidthElement.WindowWidth);
        ShieldPanel.AnchoredPosition = new(-CornerMargin, isWide ? BesideHeader : BelowHeader);
        var cardsTop = isWide ? PlaceCardsInCornersAndGetTop() : PlaceCardsAboveNavBarAndGetTop();
        if (AsksForNextCountry)
            _map.Get().SetIndicatorScreenMargins(CornerMargin, TopMarginBelowPrompt);
        else
            _map.Get()
                .SetIndicatorScreenMargins(
                    cardsTop,
                    isWide ? TopMarginBelowWallet : TopMarginBelowShields
                );
    }

    float PlaceCardsInCornersAndGetTop()
    {
        var width = ContinentHudView.Width * CornerCardScale;
        var isAboveBar =
            _hasNavBar && FullWidthElement.WindowWidth < NavBarWidth + 2 * (width + CornerMargin);
        var scale = isAboveBar ? 1 : CornerCardScale;
        var aside =
            (FullWidthElement.WindowWidth - ContinentHudView.Width * scale) / 2 - CornerMargin;
        var height = isAboveBar ? CornerMargin + NavBarController.BarHeight : CornerCardOffsetY;
        SetCardScale(scale);
        SetCardPadding(isAboveBar ? default : EdgeCardPadding);
        _continentCard.AnchoredPosition = new(-aside, height);
        _earnings.AnchoredPosition = new(aside, height);
        return Math.Max(NavBarController.BarHeight, height + ContinentHudView.Height * scale)
            + CornerMargin;
    }

    float PlaceCardsAboveNavBarAndGetTop()
    {
        SetCardPadding(default);
        if (!_hasNavBar)
        {
            SetCardScale(1);
            _continentCard.AnchoredPosition = new(0, CardOffsetY);
            return CardOffsetY + ContinentHudView.Height + CardSpacing;
        }
        var width = (FullWidthElement.WindowWidth - 3 * CardSpacing) / 2;
        var scale = Math.Min(width / ContinentHudView.Width, 1);
        SetCardScale(scale);
        var aside = (ContinentHudView.Width * scale + CardSpacing) / 2;
        var height = NavBarController.BarHeight + CornerMargin;
        _continentCard.AnchoredPosition = new(-aside, height);
        _earnings.AnchoredPosition = new(aside, height);
        return height + ContinentHudView.Height * scale + CardSpacing;
    }

    /// <summary>Sets how far the backgrounds of both cards reach above and below their content.</summary>
    void SetCardPadding(Insets padding)
    {
        foreach (
            var background in (ReadOnlySpan<Image>)
                [ContinentHudView.Background, _claimPanel.Background]
        )
            background.FillParent(new(0, -padding.Top, 0, -padding.Bottom));
    }

    void SetCardScale(float scale) =>
        ContinentHudView.Object.LocalScale = _claimPanel.Object.LocalScale = new(scale);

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
