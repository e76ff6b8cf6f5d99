namespace Tolva2.Ui;

/// <summary>
/// The nav bar: tabs at the bottom of the menus, one for each main screen. A click on a tab raises <see cref="Navigate"/>, and
/// the game then opens the screen. If a screen is opened in another way, its tab is selected as well.
/// </summary>
public sealed class NavBarController : Element, IService
{
    public const float BarHeight = 232;

    /// <summary>
    /// Height that lists leave free at the bottom. The active tab rises above the bar, and should not touch a card.
    /// </summary>
    public static readonly float ReservedHeight = NavBarImages.SelectionTop + 37;

    const float HideDistance = 330;

    /// <summary>Width of the bar in a wide window. It leaves space for a card of the world map on each side.</summary>
    const float WideBarWidth = 1520;

    /// <summary>Space between the outer tabs and the ends of the bar, whose corners are round.</summary>
    const float Margin = 18;

    const float MoveSeconds = 0.2f;
    const float SelectSeconds = 0.15f;
    const float GlowSeconds = 0.2f;

    readonly NavTabView[] _tabs;
    readonly Image _back;
    readonly Image _selection;
    readonly Image _glow;
    NavTabView? _activeTab;
    float _windowWidth;

    NavBarController(UiKit kit, NavSet[] tabConfigs)
        : base("Nav Bar")
    {
        SetSize(new(Camera.CanvasSize.X, BarHeight));
        AnchorToParent(new(0.5f, 0));
        IsPointerTarget = true;
        Add(_glow = NavBarImages.MakeGlow());
        Add(_back = NavBarImages.Back());
        Add(_selection = NavBarImages.MakeSelectionImage());
        _tabs = [.. tabConfigs.Select(config => new NavTabView(kit, config))];
        foreach (var tab in _tabs)
        {
            Add(tab);
            tab.Click += () => Choose(tab, openScreen: true);
        }
        Object.Add(new FontsizeSynchronizer([.. _tabs.Select(tab => tab.Title)]));
        ArrangeTabs();
    }

    /// <summary>
    /// Raised when the player selects a tab, with the name of the previous tab (or null) and that of the new one. The last
    /// argument says in which direction the screens slide.
    /// </summary>
    public event Action<string?, string, UISlideTransitionParams>? Navigate;

    /// <summary>All tabs, including hidden ones.</summary>
    public IReadOnlyList<NavTabView> Tabs => _tabs;

    /// <summary>Adds a nav bar to an element. In a wide window, the bar can be wider than that element.</summary>
    public static NavBarController AddTo(Element parent, UiKit kit, NavSet[] tabConfigs) =>
        parent.Add(new FullWidthElement("Nav Frame")).Add(new NavBarController(kit, tabConfigs));

    public void OnServiceInitialize()
    {
        foreach (var tab in _tabs)
            tab.Object.IsActive = tab.Set.IsShown();
        ArrangeTabs();
    }

    public void Show() => Move(isShown: true);

    /// <summary>Moves the bar out of the window.</summary>
    /// <param name="clean">True to forget which tab was active. The next tab is then selected without an animation.</param>
    public void Hide(bool clean)
    {
        Move(isShown: false);
        if (clean)
            _activeTab = null;
    }

    public void OpenHomeScreen() => _tabs.First(tab => tab.Set.Name == "Home").Set.Open(null);

    /// <summary>Shows a coloured light behind the bar. <see cref="Colour.Clear"/> removes it.</summary>
    public void SetGlowColor(Colour colour, bool instant)
    {
        // An invisible light takes the new colour at once, so that only its opacity is animated.
        if (_glow.Tint.A == 0)
            _glow.Tint = colour.WithAlpha(0);
        var to = colour.A > 0 ? colour : _glow.Tint.WithAlpha(0);
        _glow.Object.IsActive = true;
        Tweens.Kill(_glow);
        Tweens
            .To(() => _glow.Tint, tint => _glow.Tint = tint, to, instant ? 0 : GlowSeconds)
            .WithTarget(_glow)
            .On(TimeSource.Unscaled)
            .OnComplete(() => _glow.Object.IsActive = to.A > 0);
    }

    /// <summary>Whether the screen has a visible tab in the bar.</summary>
    public bool IsNavBarScreen<T>()
        where T : UIScreenView => GetTabOfScreen<T>() is { Object.IsActive: true };

    /// <summary>Selects the tab of a screen that is already being opened, without raising <see cref="Navigate"/>.</summary>
    public void SetTabActive<T>()
        where T : UIScreenView
    {
        if (GetTabOfScreen<T>() is { } tab)
            Choose(tab, openScreen: false);
    }

    public void SetUnlockedState<T>(bool isUnlocked)
        where T : UIScreenView => GetTabOfScreen<T>()?.SetUnlocked(isUnlocked);

    /// <summary>Shows or hides the tab of a screen.</summary>
    public void ToggleTabEnabled<T>(bool isEnabled)
        where T : UIScreenView
    {
        if (GetTabOfScreen<T>() is not { } tab)
            return;
        tab.Object.IsActive = isEnabled;
        ArrangeTabs();
    }

    /// <summary>Adds a callback for clicks on the tab of a screen while the tab is locked.</summary>
    public void AddLockedClickCallback<T>(Action callback)
        where T : UIScreenView
    {
        if (GetTabOfScreen<T>() is { } tab)
            tab.LockedClick += callback;
    }

    /// <summary>Makes the icon of a tab pulse while there is something to claim. Selecting the tab stops the pulse.</summary>
    public void SetClaimableState<T>(bool isClaimable)
        where T : UIScreenView => GetTabOfScreen<T>()?.SetClaimable(isClaimable);

    public void SetNotificationActive<T>(
        bool active,
        NotificationIconType notificationIconType = NotificationIconType.Default
    )
        where T : UIScreenView => GetTabOfScreen<T>()?.Badge.Set(active, notificationIconType);

    public void SetNotificationCount<T>(int count, int max)
        where T : UIScreenView => GetTabOfScreen<T>()?.SetNotificationCount(count, max);

    public void SetSecondaryNotificationActive<T>(bool active, bool isNew)
        where T : UIScreenView => GetTabOfScreen<T>()?.NewOrUpgradeBadge.Set(active, isNew);

    /// <summary>
    /// Makes gained character cards fly from the source to the tab of a screen. Does nothing if the source is null or the tab is
    /// hidden.
    /// </summary>
    public void TriggerCardGainParticles<T>(SceneObject? source, int cardDelta)
        where T : UIScreenView
    {
        if (
            cardDelta <= 0
            || !source.IsAlive()
            || _activeTab is null
            || GetTabOfScreen<T>() is not { Object.IsActive: true } tab
        )
            return;
        FlyingPictures.SendBurst(Icons.CharacterCard, cardDelta, source.Position, tab.Icon, _ =>
            tab.PulseIcon()
        );
    }

    /// <summary>Moves the focus to the next tab on a left or right arrow key, even if a card above the bar is nearer.</summary>
    protected override bool TryKeepFocus(Vector2 direction)
    {
        var tabs = GetVisibleTabs();
        var next =
            Array.FindIndex(tabs, tab => tab == MenuFocus.FocusedElement) + MathF.Sign(direction.X);
        if (direction.X == 0 || next < 0 || next >= tabs.Length)
            return false;
        MenuFocus.SetFocus(tabs[next]);
        return true;
    }

    protected override void OnUpdate()
    {
        if (_windowWidth != FullWidthElement.WindowWidth)
            ArrangeTabs();
    }

    NavTabView? GetTabOfScreen<T>() => Array.Find(_tabs, tab => tab.Set.ScreenType == typeof(T));

    void Choose(NavTabView tab, bool openScreen)
    {
        if (tab == _activeTab)
            return;
        var previous = _activeTab;
        _activeTab = tab;
        foreach (var each in _tabs)
            each.SetActive(each == tab);
        MoveSelectionToActiveTab(isInstant: previous is null);
        if (openScreen && Navigate is not null)
            Navigate(
                previous?.Set.Name,
                tab.Set.Name,
                new(GetVisibleIndex(previous), GetVisibleIndex(tab))
            );
        tab.SetClaimable(false);
    }

    /// <summary>Returns the tab's place among the visible ones, from 0 on the left, or -1 if it is null or hidden.</summary>
    int GetVisibleIndex(NavTabView? tab) => Array.IndexOf(GetVisibleTabs(), tab);

    NavTabView[] GetVisibleTabs() => Array.FindAll(_tabs, tab => tab.Object.IsActive);

    void Move(bool isShown)
    {
        if (isShown == IsInteractive && isShown == Object.IsActive)
            return;
        IsInteractive = isShown;
        Object.IsActive = true;
        Tweens.Kill(this);
        this.GlideTo(new(0, isShown ? 0 : -HideDistance), MoveSeconds)
            .OnComplete(() => Object.IsActive = isShown);
    }

    /// <summary>Distributes the visible tabs over the bar. All have the same width.</summary>
    void ArrangeTabs()
    {
        var visible = GetVisibleTabs();
        _windowWidth = _glow.Width = FullWidthElement.WindowWidth;
        Width = _back.Width = SplitView.FitsSideBySide(_windowWidth)
            ? WideBarWidth
            : Camera.CanvasSize.X;
        var tabWidth = (Width - 2 * Margin) / visible.Length;
        for (var i = 0; i < visible.Length; i++)
        {
            visible[i].Width = tabWidth;
            visible[i].AnchorToParent(Vector2.Zero, new(Margin + i * tabWidth, 0));
        }
        // All titles have the same font size, so a title that does not fit into a hidden tab would shrink the visible ones.
        foreach (var tab in _tabs.Except(visible))
            tab.Width = Width;
        Get<FontsizeSynchronizer>()?.Refresh();
        MoveSelectionToActiveTab(isInstant: true);
    }

    void MoveSelectionToActiveTab(bool isInstant)
    {
        _selection.Object.IsActive = _activeTab is not null;
        if (_activeTab is null)
            return;
        Tweens.Kill(_selection);
        _selection
            .GlideTo(
                _selection.AnchoredPosition with
                {
                    X = _activeTab.AnchoredPosition.X + _activeTab.Width / 2,
                },
                isInstant ? 0 : SelectSeconds
            )
            .Ease(Ease.OutExpo);
    }
}
