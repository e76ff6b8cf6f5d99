namespace Tolva2.Engine;

/// <summary>An element that can be clicked. A click is a press and a release on the same element.</summary>
public class Button : Element
{
    bool _isHeld;

    public Button(string? name = null)
        : base(name) => IsPointerTarget = true;

    /// <summary>Raised when any button is clicked, just before the event of the button itself.</summary>
    public static event Action<Button>? AnyClicked;

    public event Action? Click;

    /// <summary>Raised with true when the button goes down, and with false when it comes up or the pointer leaves it.</summary>
    public event Action<bool>? Pressed;

    public bool IsPressed { get; private set; }

    /// <summary>Raised when the highlight that marks the button as the next one to be clicked goes on or off.</summary>
    public event Action<bool>? HighlightChanged;

    public bool IsHighlighted { get; private set; }

    /// <summary>Whether a click raises <see cref="LockedClick"/> instead of <see cref="Click"/>.</summary>
    public bool IsLocked
    {
        get;
        set
        {
            field = value;
            OnStateChanged();
        }
    }

    public event Action? LockedClick;

    protected internal override bool IsFocusable => true;

    public void PerformClick()
    {
        if (!IsLocked && !IsClickable)
            return;
        Safely.Raise(AnyClicked, this);
        Safely.Raise(IsLocked ? LockedClick : Click, $"The button {Name}");
    }

    internal bool IsReady => !IsLocked && IsClickable;

    internal void SetHighlighted(bool isHighlighted)
    {
        IsHighlighted = isHighlighted;
        OnStateChanged();
        Safely.Raise(HighlightChanged, isHighlighted);
    }

    internal static void Reset() => AnyClicked = null;

    protected internal override void OnPointerDown(Vector2 canvasPosition)
    {
        _isHeld = true;
        SetPressed(true);
    }

    protected internal override void OnDrag(Vector2 canvasPosition, Vector2 movement) =>
        SetPressed(_isHeld && PointerRouter.IsOverPressedElement);

    protected internal override void OnPointerUp(Vector2 canvasPosition, bool isInside)
    {
        if (!_isHeld)
            return;
        OnPointerCancelled();
        if (isInside)
            PerformClick();
    }

    protected internal override void OnPointerCancelled()
    {
        _isHeld = false;
        SetPressed(false);
    }

    protected internal override void OnEnter(bool isDown)
    {
        if (isDown)
            OnPointerDown(CanvasCentre);
        else
            OnPointerUp(CanvasCentre, isInside: true);
    }

    /// <summary>Whether an unlocked button reacts to clicks: by default, if <see cref="Click"/> has subscribers.</summary>
    protected virtual bool IsClickable => Click is not null;

    /// <summary>Called after <see cref="IsPressed"/>, <see cref="IsHighlighted"/> or <see cref="IsLocked"/> was set.</summary>
    protected virtual void OnStateChanged() { }

    void SetPressed(bool isPressed)
    {
        if (IsPressed == isPressed)
            return;
        IsPressed = isPressed;
        OnStateChanged();
        Safely.Raise(Pressed, isPressed);
    }
}
