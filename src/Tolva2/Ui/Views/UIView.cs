using Tolva2.Boot;
using Tolva2.Sdk;

namespace Tolva2.Ui;

/// <summary>
/// A screen or a popup. The controller opens and closes it, what stands on it is built with the kit, and its transition how it
/// comes and goes.
/// </summary>
[UnusedInGame(nameof(Opening), Reason = "whoever needs it hears when it is open")]
public abstract class UIView : Element
{
    const float OutDelay = 1;

    AssetHandle<Template>? _template;
    Sequence? _movement;

    /// <summary>It comes or goes, and nothing can be pressed meanwhile.</summary>
    bool _isBlockingPointer;

    public event Action? Opening;
    public event Action? Opened;
    public event Action? Closing;
    public event Action? Closed;

    /// <summary>From the end of the opening to the end of the closing.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>From the beginning of the opening to the beginning of the closing.</summary>
    internal bool IsOpeningOrOpen { get; private set; }

    /// <summary>Everything on the view; switched off while it is closed.</summary>
    public Element Content { get; private protected set; } = null!;

    public UIController UIController { get; private set; } = null!;

    public UIViewConfig Config { get; private set; } = null!;

    /// <summary>Whether nothing can be pressed while the view comes and goes. Tabs let a quick player go on.</summary>
    protected virtual bool BlocksInputDuringTransition => true;

    /// <summary>Whether arrows and pad choose here although a match goes on behind it.</summary>
    protected internal virtual bool TakesInputFromMatch => false;

    /// <summary>Where keys and pad begin; at the largest button where nothing is said.</summary>
    protected virtual Element? DefaultFocus => null;

    /// <summary>The view's own way out, which Escape takes.</summary>
    public abstract void GoBack();

    public virtual void PreOpen() { }

    /// <summary>Nothing lies over the view any more.</summary>
    public virtual void GainFocus() { }

    public virtual void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        BeginTransition(Opening, nameof(Opening));
        UIController.AddOpenView(this);
        ZandorHalvex.LogCrashReportingMessage($"Open {Name}");
        // What is kept may have been made before that over which it opens now.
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
        (UIController, Config, _template) = (controller, config, template);
        FillParent();
    }

    /// <summary>Puts the parts together: what stands where, and who answers.</summary>
    protected internal virtual Element Build(UiKit kit) => kit.Layers();

    /// <summary>Takes what was built.</summary>
    internal abstract void Fill(Element builtElement);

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

    /// <summary>Ends the movement that still runs; what it would have led to does not happen.</summary>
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

/// <summary>Fills the whole canvas. There is one at a time.</summary>
public abstract class UIScreenView : UIView
{
    /// <summary>The others lead back to it.</summary>
    public virtual bool IsHomeScreen => false;

    public override void GoBack() => GameFlowController.OpenHomeScreenOrSettings();

    internal override void Fill(Element builtElement)
    {
        Content = builtElement;
        Add(builtElement);
        builtElement.FillParent();
        builtElement.Object.IsActive = false;
    }
}

/// <summary>A panel over a dimmed screen. There is one at a time.</summary>
public abstract class UIPopupView : UIView
{
    /// <summary>The panel itself, which the transitions move.</summary>
    public Element Popup { get; private set; } = null!;

    protected internal override bool TakesInputFromMatch => true;

    /// <summary>Whether a click beside the panel is a way out too.</summary>
    protected virtual bool ClosesOnOutsideClick => false;

    /// <summary>Whether the game stands still while the popup is open.</summary>
    protected virtual bool PausesGame => false;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        if (PausesGame)
            Clock.PauseUntilReleased(this);
        base.Open(useTransition, transitionParams);
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        Clock.Release(this);
        base.Close(useTransition, transitionParams);
    }

    public void Close() =>
        UIController.ClosePopup(this, notifyPopupClosed: true, useTransition: true);

    public override void GoBack() => Close();

    internal override void Fill(Element builtElement)
    {
        Popup = builtElement;
        Content = new UiKit().WithBackdrop(builtElement, ClosesOnOutsideClick ? GoBack : null);
        Add(Content);
        Content.FillParent();
        Content.Object.IsActive = false;
    }
}
