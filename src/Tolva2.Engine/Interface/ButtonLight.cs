using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Lights the button that the player is about to press: under the pointer, or chosen by keys, whichever was used last.</summary>
public static class ButtonLight
{
    /// <summary>Under a pointer that rests, things come and go all the same.</summary>
    const double SecondsBetweenLooks = 0.1;

    static Vector2 _pointer;
    static bool _isPointing;
    static double _nextLook;
    static Button? _lit;

    /// <summary>What the pointer would reach, while it is in use.</summary>
    public static Element? Pointed { get; private set; }

    internal static void Run()
    {
        var hasMoved = Input.Pointer != _pointer;
        _pointer = Input.Pointer;
        if (hasMoved || Input.WasPointerPressed)
            _isPointing = true;
        else if (Input.Hand != Hand.Pointer && Input.LastUse == Clock.Frame)
            _isPointing = false;
        if (hasMoved || Clock.RealTime >= _nextLook)
        {
            _nextLook = Clock.RealTime + SecondsBetweenLooks;
            Pointed = _isPointing ? Find() : null;
        }
        Light((_isPointing ? Pointed : MenuFocus.Chosen) as Button);
    }

    internal static void Reset()
    {
        (Pointed, _lit) = (null, null);
        (_pointer, _isPointing, _nextLook) = (default, false, 0);
    }

    /// <summary>A hand that holds something else, or steers, is not about to press.</summary>
    static Element? Find() =>
        Input.IsPointerDown ? PointerRouter.Holder : PointerRouter.TopmostAt(_pointer);

    static void Light(Button? button)
    {
        if (button is { IsDestroyed: true } or { IsReady: false })
            button = null;
        if (button is not null && !PointerRouter.IsInteractive(button))
            button = null;
        if (button == _lit)
            return;
        if (_lit.IsAlive())
            _lit.SetLit(false);
        _lit = button;
        _lit?.SetLit(true);
    }
}
