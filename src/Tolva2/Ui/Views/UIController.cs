namespace Tolva2.Ui;

/// <summary>
/// Opens and closes screens and popups, and creates each one when it is needed. A new screen replaces the old one, and a new
/// popup replaces the old popup.
/// </summary>
[UnusedInGame(
    nameof(ScreenClosed),
    nameof(PopupOpened),
    Reason = "other code uses the events of the view instead"
)]
public sealed class UIController : Component, IService
{
    readonly Dictionary<Type, UIView> _views = [];
    readonly Dictionary<UIViewLayerType, Element> _layers = [];

    /// <summary>All open views, in the order in which they were opened.</summary>
    readonly List<UIView> _openViews = [];

    Element? _raycastBlocker;
    int _raycastBlockCount;
    bool _isOpeningPopup;

    public event Action<UIScreenView>? ScreenOpened;
    public event Action<UIScreenView>? ScreenClosed;
    public event Action<UIPopupView>? PopupOpened;

    /// <summary>Raised when any screen or popup starts to open, even one that opens itself without this controller.</summary>
    public event Action<UIView>? ViewOpening;

    /// <summary>Raised when a popup closes, unless it is closed silently, for example to make room for another popup.</summary>
    public event Action<UIPopupView>? PopupClosed;

    /// <summary>All views that this controller can open, with their settings.</summary>
    public required IReadOnlyList<UIViewConfig> Configuration { get; init; }

    public UIScreenView? CurrentScreen
    {
        get => field.AliveOrNull();
        private set;
    }

    /// <summary>The popup that is open or opening, or null.</summary>
    public UIPopupView? CurrentPopup
    {
        get => field.AliveOrNull();
        private set;
    }

    /// <summary>Whether a message about a missing network covers all views, so that keys control only this message.</summary>
    public bool HasBlockingMessage { get; set; }

    static NavBarController? NavBar => ServiceController.TryGet<NavBarController>();

    /// <summary>Whether this controller can open views of the given type.</summary>
    public bool HasViewConfig(Type viewType) =>
        Configuration.Any(config => config.Type == viewType);

    /// <summary>Returns the screen of this type, and creates it if necessary. Null while the game quits.</summary>
    public T? GetScreenSync<T>()
        where T : UIScreenView => Get<T>("screen");

    public T? GetPopupSync<T>()
        where T : UIPopupView => Get<T>("popup");

    /// <summary>Whether the screen already exists. Unlike <see cref="GetScreenSync"/>, this does not create it.</summary>
    public bool CachedScreen<T>()
        where T : UIScreenView => _views.GetValueOrDefault(typeof(T)).IsAlive();

    /// <summary>Opens a screen in place of the current one. A screen that is already open stays open.</summary>
    public T? OpenScreenSync<T>(
        bool handleNavBarAutomatically = true,
        UITransitionParams? transitionParams = null
    )
        where T : UIScreenView
    {
        if (GetScreenSync<T>() is not { } screen)
            return null;
        if (handleNavBarAutomatically)
            ShowOrHideNavBarFor<T>();
        OpenScreenSync(screen, transitionParams);
        return screen;
    }

    public void OpenScreenSync(UIScreenView screen, UITransitionParams? transitionParams = null)
    {
        if (CurrentScreen == screen)
            return;
        CloseCurrentScreen(useTransition: true, transitionParams);
        CurrentScreen = screen;
        screen.PreOpen();
        NavBar?.SetGlowColor(screen.NavBarGlowColour, instant: false);
        screen.Open(useTransition: true, transitionParams);
        Safely.Raise(ScreenOpened, screen);
        screen.GainFocus();
    }

    /// <summary>Opens a popup in place of the current one. Returns null if called while another popup is being opened.</summary>
    public T? OpenPopup<T>(UITransitionParams? transitionParams = null)
        where T : UIPopupView
    {
        if (_isOpeningPopup)
        {
            Log.Error($"OpenPopup already in progress try to open:{typeof(T).Name}");
            return null;
        }
        _isOpeningPopup = true;
        try
        {
            ClosePopup(CurrentPopup, notifyPopupClosed: false, useTransition: true);
            if (GetPopupSync<T>() is not { } popup)
                return null;
            CurrentPopup = popup;
            popup.PreOpen();
            popup.Open(useTransition: true, transitionParams);
            Safely.Raise(PopupOpened, popup);
            return popup;
        }
        finally
        {
            _isOpeningPopup = false;
        }
    }

    /// <summary>Closes the popup if it is the current one.</summary>
    public void ClosePopup(UIPopupView? popup, bool notifyPopupClosed, bool useTransition)
    {
        if (popup is null || CurrentPopup != popup)
            return;
        CurrentPopup = null;
        popup.Close(useTransition);
        if (notifyPopupClosed)
            Safely.Raise(PopupClosed, popup);
        CurrentScreen?.GainFocus();
    }

    public void ClosePopup<T>(bool notifyPopupClosed, bool useTransition)
        where T : UIPopupView
    {
        if (CurrentPopup?.GetType() == typeof(T))
            ClosePopup(CurrentPopup, notifyPopupClosed, useTransition);
        else
            Log.Info(
                $"Trying to close popup of type {typeof(T).Name}, but current popup is {CurrentPopup?.GetType().Name ?? "null"}."
            );
    }

    /// <summary>Closes the current popup and the current screen.</summary>
    public void Clear()
    {
        ClosePopup(CurrentPopup, notifyPopupClosed: true, useTransition: true);
        CloseCurrentScreen(useTransition: false);
    }

    public Element GetLayerRoot(UIViewLayerType layer)
    {
        if (_layers.Count == 0)
            AddLayers();
        return _layers[layer];
    }

    /// <summary>Blocks clicks on all views, or unblocks them. Each call with true needs a later call with false.</summary>
    public void BlockRaycasting(bool block)
    {
        _raycastBlockCount += block ? 1 : -1;
        _raycastBlocker?.Object.IsActive = _raycastBlockCount > 0;
    }

    protected override void OnCreated()
    {
        foreach (var view in Configuration)
            Assets.Register(view.Address, () => view.Template);
        Pad.Disconnected += OpenSettingsToPauseMatch;
        App.FocusChanged += OnWindowFocusChanged;
    }

    protected override void OnDestroyed()
    {
        Pad.Disconnected -= OpenSettingsToPauseMatch;
        App.FocusChanged -= OnWindowFocusChanged;
        base.OnDestroyed();
    }

    protected override void OnUpdate()
    {
        MenuFocus.IsMatchRunning = IsInGame;
        MenuFocus.IsEnabled =
            !IsInGame
            || HasBlockingMessage
            || _openViews.Exists(static view => view.TakesInputFromMatch);
        if (
            !HasBlockingMessage
            && _raycastBlocker is not { Object.IsActive: true }
            && IsBackPressed
        )
            TopmostView?.GoBack();
    }

    void OnWindowFocusChanged(bool hasFocus)
    {
        if (!hasFocus)
            OpenSettingsToPauseMatch();
    }

    /// <summary>Opens the settings to pause the match when the window loses the focus or a gamepad is disconnected.</summary>
    void OpenSettingsToPauseMatch()
    {
        if (IsInGame && CurrentPopup is null && !HasBlockingMessage)
            EventBus.FireSettingsClick();
    }

    /// <summary>
    /// Whether the player wants to go back. While a gamepad steers a character, its B button is ignored, because it is easily
    /// pressed by accident.
    /// </summary>
    static bool IsBackPressed =>
        Input.WasPressed(Key.Escape)
        || Input.WasPressed(Key.PadStart)
        || (MenuFocus.IsEnabled && Input.WasPressed(Key.PadB));

    /// <summary>Whether a match is running, so that arrow keys and gamepad steer the player's character.</summary>
    static bool IsInGame => IGameModeController.Current is { IsInGame: true };

    internal void AddOpenView(UIView view)
    {
        _openViews.Remove(view);
        _openViews.Add(view);
        Safely.Raise(ViewOpening, view);
    }

    internal void RemoveOpenView(UIView view) => _openViews.Remove(view);

    /// <summary>The view that was opened last in the highest layer, or null if no view is open.</summary>
    internal UIView? TopmostView =>
        _openViews.LastOrDefault(view => view.Config.Layer == _openViews.Max(v => v.Config.Layer));

    T? Get<T>(string kind)
        where T : UIView
    {
        if (App.IsQuitting)
            return null;
        if (_views.GetValueOrDefault(typeof(T)).AliveOrNull() is T known)
            return known;
        var config = Configuration.FirstOrDefault(view => view.Type == typeof(T))
            ?? throw new InvalidOperationException(
                $"No configuration found for {kind} {typeof(T).FullName}"
            );
        var template = Assets.Load<Template>(config.Address);
        var made = template.Result!.Instantiate<T>(GetLayerRoot(config.Layer).Object);
        made.AttachToController(this, config, template);
        _views[typeof(T)] = made;
        return made;
    }

    void CloseCurrentScreen(bool useTransition, UITransitionParams? transitionParams = null)
    {
        if (CurrentScreen is not { } screen)
            return;
        CurrentScreen = null;
        screen.Close(useTransition, transitionParams);
        Safely.Raise(ScreenClosed, screen);
    }

    static void ShowOrHideNavBarFor<T>()
        where T : UIScreenView
    {
        if (NavBar is not { } navBar)
            return;
        if (navBar.IsNavBarScreen<T>())
        {
            navBar.Show();
            navBar.SetTabActive<T>();
        }
        else
            navBar.Hide(clean: true);
    }

    void AddLayers()
    {
        foreach (var layer in Enum.GetValues<UIViewLayerType>())
            _layers[layer] = AddLayer($"{layer}");
        _raycastBlocker = AddLayer("Raycast Blocker");
        _raycastBlocker.IsPointerTarget = true;
        _raycastBlocker.Object.IsActive = false;
    }

    Element AddLayer(string name)
    {
        var root = Object.Get<Element>()!.Add(new Element(name));
        root.FillParent();
        return root;
    }
}
