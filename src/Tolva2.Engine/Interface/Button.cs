using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Something to press. A click is a press and a release on the same element.</summary>
public class Button : Element
{
    bool _isHeld;

    public Button() => TakesPointer = true;

    /// <summary>Some button was pressed, and is about to answer.</summary>
    public static event Action<Button>? AnyPressed;

    public event Action? Click;

    /// <summary>It went down, or came up again: also when the pointer left it, or turned to something else.</summary>
    public event Action<bool>? Pressed;

    public bool IsPressed { get; private set; }

    /// <summary>The player is about to press it, by pointer or by key, and it would answer.</summary>
    public event Action<bool>? Lit;

    public bool IsLit { get; private set; }

    /// <summary>A locked button answers by <see cref="LockedClick"/> instead.</summary>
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

    protected internal override bool TakesFocus => true;

    public void Press()
    {
        if (!IsLocked && !CanClick)
            return;
        Safely.Raise(AnyPressed, this);
        Safely.Raise(IsLocked ? LockedClick : Click, $"The button {Name}");
    }

    internal bool IsReady => !IsLocked && CanClick;

    internal void SetLit(bool isLit)
    {
        IsLit = isLit;
        OnStateChanged();
        Safely.Raise(Lit, isLit);
    }

    internal static void Reset() => AnyPressed = null;

    protected internal override void OnPointerDown(Vector2 place)
    {
        _isHeld = true;
        SetPressed(true);
    }

    protected internal override void OnDrag(Vector2 place, Vector2 by) =>
        SetPressed(_isHeld && PointerRouter.IsOnHolder);

    protected internal override void OnPointerUp(Vector2 place, bool isInside)
    {
        if (!_isHeld)
            return;
        OnPointerCancelled();
        if (isInside)
            Press();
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

    /// <summary>Whether a press has anything to do. If not, nobody hears of it.</summary>
    protected virtual bool CanClick => Click is not null;

    /// <summary>It is pressed, lit or locked now, or no longer.</summary>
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
