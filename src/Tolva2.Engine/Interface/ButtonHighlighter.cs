namespace Tolva2.Engine;

/// <summary>
/// Highlights the button that the next press would click: the one under the pointer or, if the player last used the keyboard or a
/// gamepad, the one that has the focus.
/// </summary>
public static class ButtonHighlighter
{
    /// <summary>How long until a resting pointer is checked again, because elements may appear or vanish under it.</summary>
    const double SecondsBetweenLooks = 0.1;

    static Vector2 _pointer;
    static bool _isPointing;
    static double _nextLook;
    static Button? _lit;

    /// <summary>The element that the pointer would press, or null if the player last used the keyboard or a gamepad.</summary>
    public static Element? HoveredElement { get; private set; }

    internal static void Update()
    {
        var hasMoved = Input.PointerPosition != _pointer;
        _pointer = Input.PointerPosition;
        if (hasMoved || Input.WasPointerPressed)
            _isPointing = true;
        else if (
            Input.LastDevice != InputDevice.Pointer
            && Input.LastPressFrame == Clock.FrameNumber
        )
            _isPointing = false;
        if (hasMoved || Clock.RealTime >= _nextLook)
        {
            _nextLook = Clock.RealTime + SecondsBetweenLooks;
            HoveredElement = _isPointing ? FindElementUnderPointer() : null;
        }
        HighlightButton((_isPointing ? HoveredElement : MenuFocus.FocusedElement) as Button);
    }

    internal static void Reset()
    {
        (HoveredElement, _lit) = (null, null);
        _pointer = default;
        _isPointing = false;
        _nextLook = 0;
    }

    /// <summary>Returns the pressed element or, if the pointer is up, the element under it. Null if there is none.</summary>
    static Element? FindElementUnderPointer() =>
        Input.IsPointerDown ? PointerRouter.PressedElement : PointerRouter.HitTest(_pointer);

    static void HighlightButton(Button? button)
    {
        if (button is { IsDestroyed: true } or { IsReady: false })
            button = null;
        if (button is not null && !PointerRouter.IsInteractiveInHierarchy(button))
            button = null;
        if (button == _lit)
            return;
        if (_lit.IsAlive())
            _lit.SetHighlighted(false);
        _lit = button;
        _lit?.SetHighlighted(true);
    }
}
