using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Something to press. A click is a press and a release on the same element.</summary>
public class Button : Element
{
    public Button() => TakesPointer = true;

    public event Action? Click;

    /// <summary>It is held down, or was let go.</summary>
    public event Action<bool>? Pressed;

    public bool IsPressed { get; private set; }

    /// <summary>Locked buttons still answer to a click, by <see cref="LockedClick"/>.</summary>
    public bool IsLocked { get; set; }

    public event Action? LockedClick;

    public void Press() => Safely.Raise(IsLocked ? LockedClick : Click, $"The button {Name}");

    protected internal override void OnPointerDown(Vector2 place) => SetPressed(true);

    protected internal override void OnPointerUp(Vector2 place, bool isInside)
    {
        if (!IsPressed)
            return;
        SetPressed(false);
        if (isInside)
            Press();
    }

    protected internal override void OnPointerCancelled() => SetPressed(false);

    void SetPressed(bool isPressed)
    {
        if (IsPressed == isPressed)
            return;
        IsPressed = isPressed;
        Safely.Raise(Pressed, isPressed, nameof(Pressed));
    }
}
