using Tolva2.Sdk;

namespace Tolva2.Ui;

/// <summary>
/// Base class for screens and popups. Subclasses create their elements in the constructor. The <see cref="UIController"/>
/// opens and closes views, with the transition from their <see cref="Config"/>.
/// </summary>
[UnusedInGame(nameof(Opening), Reason = "other code uses Opened instead")]
public abstract class UIView : Element
{
    const float OutDelay = 1;

    AssetHandle<Template>? _template;
    Sequence? _movement;

    /// <summary>Whether this view blocks all clicks now, because it is opening or closing.</summary>
    bool _isBlockingPointer;

    public event Action? Opening;
    public event Action? Opened;
    public event Action? Closing;
    public event Action? Closed;

    /// <summary>Whether the view is open: from the end of the opening animation to the end of the closing animation.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>Whether the view is open or opening. This is false as soon as the closing animation starts.</summary>
    internal bool IsOpeningOrOpen { get; private set; }

    /// <summary>Everything that the view shows, including the backdrop of a popup. Inactive while the view is closed.</summary>
    public Element Content { get; private protected set; } = null!;

    public UIController UIController { get; private set; } = null!;

    public UIViewConfig Config { get; private set; } = null!;

    /// <summary>
    /// Whether clicks are blocked while the view opens and closes. Screens of the nav bar do not block them, so that the player
    /// can switch quickly.
    /// </summary>
    protected virtual bool BlocksInputDuringTransition => true;

    /// <summary>Whether keyboard and gamepad control this view even if a match is running behind it.</summary>
    protected internal virtual bool TakesInputFromMatch => false;

    /// <summary>Element that has the focus when the view opens. If it is null, the largest button gets the focus.</summary>
    protected virtual Element? DefaultFocus => null;

    /// <summary>Leaves the view, for example by declining an offer. Called when the player presses Escape.</summary>
    public abstract void GoBack();

    public virtual void PreOpen() { }

    /// <summary>Called on a screen when it opens, and again whenever a popup over it closes.</summary>
    public virtual void GainFocus() { }

    public virtual void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        BeginTransition(Opening, nameof(Opening));
        UIController.AddOpenView(this);
        ZandorHalvex.LogCrashReportingMessage($"Open {Name}");
        // A cached view may be older than the view that it must cover, so move it to the front.
        Object.SiblingIndex = int.MaxValue;
        Content.Object.IsActive = true;
        (IsOpeningOrOpen, IsInteractive) = (true, true);
        Alpha = 0;
        if (DefaultFocus is { } first)
            MenuFocus.SetDefaultFocus(first);
        Move(
            useTransition ? Config.Transition?.InTransitionSequence(this, transitionParams) : null,
            OnOpened
        );
    }

    public virtual void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        BeginTransition(Closing, nameof(Closing));
        UIController.RemoveOpenView(this);
        (IsOpeningOrOpen, IsInteractive) = (false, false);
        if (!useTransition || Config.Transition is not { } transition)
            OnClosed();
        else if (transitionParams is { HidesOldViewAfterDelay: true })
            Move(Tweens.Sequence().AppendInterval(OutDelay), OnClosed);
        else
            Move(transition.OutTransitionSequence(this, transitionParams), OnClosed);
    }

    internal void AttachToController(
        UIController controller,
        UIViewConfig config,
        AssetHandle<Template> template
    )
    {
        UIController = controller;
        Config = config;
        _template = template;
        FillParent();
    }

    protected virtual void OnOpened()
    {
        IsOpen = true;
        Alpha = 1;
        SetPointerInputBlocked(false);
        Safely.Raise(Opened);
    }

    protected virtual void OnClosed()
    {
        IsOpen = false;
        Alpha = 0;
        Content.Object.IsActive = false;
        SetPointerInputBlocked(false);
        Safely.Raise(Closed);
        if (!Config.IsCached)
            Object.Destroy();
    }

    protected override void OnDestroyed()
    {
        SetPointerInputBlocked(false);
        UIController.RemoveOpenView(this);
        _template?.Release();
        base.OnDestroyed();
    }

    /// <summary>
    /// Raises an event, such as <see cref="Closing"/>, and stops the previous transition if it is still running.
    /// </summary>
    void BeginTransition(Action? changeEvent, string eventName)
    {
        Safely.Raise(changeEvent, eventName);
        _movement?.Kill();
        Tweens.Kill(this);
    }

    void SetPointerInputBlocked(bool isBlocked)
    {
        if (_isBlockingPointer == isBlocked)
            return;
        _isBlockingPointer = isBlocked;
        UIController.BlockRaycasting(isBlocked);
    }

    void Move(Sequence? movement, Action onComplete)
    {
        _movement = movement?.On(TimeSource.Unscaled).WithTarget(this).OnComplete(onComplete);
        if (movement is null)
            onComplete();
        else
            SetPointerInputBlocked(BlocksInputDuringTransition);
    }
}

/// <summary>Base class for views that fill the whole canvas. A new screen replaces the old one.</summary>
public abstract class UIScreenView : UIView
{
    public virtual bool IsHomeScreen => false;

    /// <summary>Colour of the light behind the nav bar while the screen is open.</summary>
    public virtual Colour NavBarGlowColour => Colour.Clear;

    /// <summary>Opens the home screen or, during a match, the settings. The settings pause the match.</summary>
    public override void GoBack()
    {
        if (IGameModeController.Current is { IsInGame: true })
            EventBus.FireSettingsClick();
        // While the game switches to another mode, there is no home screen.
        else if (IGameModeController.Current is not null)
            ServiceController.Get<NavBarController>().OpenHomeScreen();
    }

    /// <summary>Sets what the screen shows. Each subclass calls this method once, in its constructor.</summary>
    protected void SetContent(Element content)
    {
        Content = content;
        Add(content);
        content.FillParent();
        content.Object.IsActive = false;
    }
}

/// <summary>Base class for views that show a card over a darkened screen.</summary>
public abstract class UIPopupView : UIView
{
    /// <summary>The card of the popup, without the backdrop.</summary>
    public Element Popup { get; private set; } = null!;

    protected internal override bool TakesInputFromMatch => true;

    protected virtual bool ClosesOnOutsideClick => false;

    protected virtual bool PausesGame => false;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        if (PausesGame)
            Clock.PauseUntilReleased(this);
        base.Open(useTransition, transitionParams);
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        Clock.ReleasePause(this);
        base.Close(useTransition, transitionParams);
    }

    public void Close() =>
        UIController.ClosePopup(this, notifyPopupClosed: true, useTransition: true);

    public override void GoBack() => Close();

    /// <summary>Sets the card of the popup. Each subclass calls this method once, in its constructor.</summary>
    protected void SetContent(Element card)
    {
        Popup = card;
        Content = new UiKit().WithBackdrop(card, ClosesOnOutsideClick ? GoBack : null);
        Add(Content);
        Content.FillParent();
        Content.Object.IsActive = false;
    }
}
