namespace Tolva2.Ui;

public enum SwipeAxis
{
    Horizontal = 0,
    Vertical = 1,
}

/// <summary>
/// Notices a short, quick pull of the pointer along one axis, if it was meant for the own view: what lies over that, and a slider or
/// a list that moves along, keep it for themselves.
/// </summary>
public sealed class SwipeDetector : Component
{
    Vector2? _swipeStart;
    int _framesCount;

    /// <summary>The pointer was pressed, wherever that was.</summary>
    public event Action? OnTouchDown;

    /// <summary>The axis, and whether the swipe went to the left or downwards.</summary>
    public event Action<SwipeAxis, bool>? OnSwipe;

    /// <summary>How far the pointer must come, in units of the canvas.</summary>
    public float MinSensitivity { get; init; } = 200;

    public int MaxFramesToSwipe { get; init; } = 12;

    /// <summary>Whether a swipe has to start on the own element.</summary>
    public bool FilterDownInRect { get; init; }

    public void CancelOngoingSwipe() => _swipeStart = null;

    protected override void OnUpdate()
    {
        if (++_framesCount > MaxFramesToSwipe)
            CancelOngoingSwipe();
        if (Input.WasPointerPressed)
            Press();
        if (_swipeStart is { } start)
            Follow(Input.Pointer - start);
        // A mouse moves on after a click; that is no swipe.
        if (!Input.IsPointerDown)
            CancelOngoingSwipe();
    }

    protected override void OnDisabled() => CancelOngoingSwipe();

    void Press()
    {
        Safely.Raise(OnTouchDown, nameof(OnTouchDown));
        if (FilterDownInRect && !Get<Element>()!.Contains(Input.Pointer))
            return;
        if (PointerRouter.TopmostAt(Input.Pointer) is { } pressed && !IsOnOwnView(pressed))
            return;
        (_swipeStart, _framesCount) = (Input.Pointer, 0);
    }

    bool IsOnOwnView(Element pressed)
    {
        var view = Object.GetAbove<UIView>()?.Object ?? Get<Element>()!.Object;
        return pressed.Object == view
            || pressed.Object.IsBelow(view)
            || view.IsBelow(pressed.Object);
    }

    void Follow(Vector2 way)
    {
        var (x, y) = (Math.Abs(way.X), Math.Abs(way.Y));
        if (x == y || Math.Max(x, y) <= MinSensitivity)
            return;
        CancelOngoingSwipe();
        if (PointerRouter.IsUsed(way))
            return;
        var (axis, isNegative) =
            x > y ? (SwipeAxis.Horizontal, way.X < 0) : (SwipeAxis.Vertical, way.Y < 0);
        Safely.Raise(OnSwipe, axis, isNegative, nameof(OnSwipe));
    }
}
