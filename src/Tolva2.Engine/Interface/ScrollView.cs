namespace Tolva2.Engine;

/// <summary>An element for content larger than itself, which the player scrolls by dragging, mouse wheel or arrow keys.</summary>
public class ScrollView : Element
{
    const float WheelStep = 160;

    /// <summary>How quickly scrolling slows down after a drag, as exponential decay per second.</summary>
    const float DragGlideDecay = 4;

    /// <summary>How quickly scrolling slows down after a turn of the mouse wheel, as exponential decay per second.</summary>
    const float WheelGlideDecay = 14;

    /// <summary>Width of the fade at each edge of the view that cuts off content, in canvas units.</summary>
    const float SoftEdge = 48;

    const float GoalTolerance = 0.5f;
    const float ShowSeconds = 0.2f;

    /// <summary>How far an arrow key scrolls if there is no further button, as a fraction of the view's size.</summary>
    const float ArrowKeyStepFraction = 0.4f;

    /// <summary>An arrow key scrolls only if at least this many canvas units are left to scroll.</summary>
    const float MinArrowKeyStep = 60;

    Vector2 _goal;
    Vector2 _speed;
    Vector2 _before;
    float _rate;
    bool _isDragged;
    Tween? _glide;

    public ScrollView(string? name = null)
        : base(name)
    {
        IsPointerTarget = true;
        ClipsChildren = true;
    }

    /// <summary>The element that moves when the player scrolls. It is anchored to the upper left corner of the view.</summary>
    public Element? Content { get; private set; }

    public bool ScrollsHorizontally { get; set; }

    public bool ScrollsVertically { get; set; } = true;

    /// <summary>Scroll position from (0, 0), the lower left end of the content, to (1, 1), the upper right end.</summary>
    public Vector2 NormalizedPosition
    {
        get =>
            new(
                ScrollRange.X <= 0 ? 0 : -Offset.X / ScrollRange.X,
                ScrollRange.Y <= 0 ? 1 : 1 - Offset.Y / ScrollRange.Y
            );
        set => Offset = new(-value.X * ScrollRange.X, (1 - value.Y) * ScrollRange.Y);
    }

    /// <summary>How far the content is moved to the right (0 or less) and up (0 or more). Setting this stops scrolling.</summary>
    public Vector2 Offset
    {
        get => Content?.AnchoredPosition ?? default;
        set
        {
            MoveContentTo(value);
            Stop();
        }
    }

    /// <summary>Whether the content is being dragged or scrolls in an animation.</summary>
    public bool IsScrolling => _isDragged || _rate > 0 || _glide is { IsOver: false };

    /// <summary>Widths of the fades at the left, lower, right and upper edge. They are 0 where no content is hidden.</summary>
    internal Vector4 EdgeFadeWidths =>
        Vector4.Clamp(
            new(-Offset.X, ScrollRange.Y - Offset.Y, ScrollRange.X + Offset.X, Offset.Y),
            Vector4.Zero,
            new Vector4(
                ScrollsHorizontally ? 1 : 0,
                ScrollsVertically ? 1 : 0,
                ScrollsHorizontally ? 1 : 0,
                ScrollsVertically ? 1 : 0
            ) * SoftEdge
        );

    Vector2 ScrollRange => Vector2.Max(Vector2.Zero, (Content?.Size ?? default) - Size);

    /// <summary>Returns the innermost scroll view that contains the element, or null.</summary>
    public static ScrollView? FindContaining(Element element)
    {
        for (var at = element.ParentElement; at is not null; at = at.ParentElement)
            if (at is ScrollView view)
                return view;
        return null;
    }

    public void SetContent(Element content)
    {
        Content = content;
        Add(content);
        content.AnchorToParent(new(0, 1));
        // The first child is drawn first, so that the other children of the view cover the content.
        content.Object.SiblingIndex = 0;
    }

    /// <summary>Scrolls until an element is in the middle of the view, or as close to the middle as possible.</summary>
    public Tween CentreOn(Element item, float seconds)
    {
        UserInterface.UpdateLayout();
        return ScrollToOffset(
            Offset + LocalArea.Centre - CanvasToLocal(item.CanvasCentre),
            seconds
        );
    }

    /// <summary>Scrolls just far enough to show the whole element.</summary>
    public void ScrollIntoView(Element item)
    {
        var (area, seen) = (item.CanvasArea, CanvasArea);
        var by = new Vector2(
            GetShiftIntoView(area.X, area.Right, seen.X, seen.Right),
            GetShiftIntoView(area.Y, area.Top, seen.Y, seen.Top)
        );
        if (by != Vector2.Zero)
            ScrollToOffset(Offset + CanvasToLocalVector(by), ShowSeconds);

        static float GetShiftIntoView(float start, float end, float viewStart, float viewEnd) =>
            start < viewStart ? viewStart - start
            : end > viewEnd ? Math.Max(viewEnd - end, viewStart - start)
            : 0;
    }

    /// <summary>Scrolls to an <see cref="Offset"/> in an animation, or at once if <paramref name="seconds"/> is 0.</summary>
    protected Tween ScrollToOffset(Vector2 offset, float seconds)
    {
        Stop();
        if (seconds <= 0)
            MoveContentTo(offset);
        return _glide = Tweens
            .To(() => Offset, MoveContentTo, ClampOffset(offset), seconds)
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }

    /// <summary>Called after the content was scrolled, for example to fill the rows that came into view.</summary>
    protected virtual void OnScrolled() { }

    protected internal override bool HandlesDrag(Vector2 movement) =>
        MathF.Abs(movement.X) > MathF.Abs(movement.Y)
            ? ScrollsHorizontally && ScrollRange.X > 0
            : ScrollsVertically && ScrollRange.Y > 0;

    protected internal override void OnPointerUp(Vector2 canvasPosition, bool isInside)
    {
        if (!_isDragged)
            return;
        _isDragged = false;
        GlideTowards(Offset + _speed / DragGlideDecay, DragGlideDecay);
    }

    protected internal override void OnPointerCancelled() => _isDragged = false;

    protected internal override void OnDrag(Vector2 canvasPosition, Vector2 movement)
    {
        _isDragged = true;
        movement *= new Vector2(ScrollsHorizontally ? 1 : 0, ScrollsVertically ? 1 : 0);
        MoveContentTo(Offset + CanvasToLocalVector(movement));
    }

    protected internal override bool OnMouseWheel(float notches)
    {
        var way = ScrollsVertically ? new Vector2(0, -notches) : new(notches, 0);
        if (!HandlesDrag(way))
            return false;
        // While the list is still scrolling, a further turn of the wheel starts from the goal, not from the current position.
        var from = _rate > 0 ? _goal : Offset;
        // At its end, this list leaves the mouse wheel to an outer list, but only after this list has stopped moving.
        if (Vector2.Distance(ClampOffset(from + way * WheelStep), from) < GoalTolerance)
            return _rate > 0;
        GlideTowards(from + way * WheelStep, WheelGlideDecay);
        return true;
    }

    /// <summary>Scrolls on if an arrow key finds no more buttons. Returns false at the end, so the focus can leave.</summary>
    protected internal override bool TryKeepFocus(Vector2 direction)
    {
        var goal = ClampOffset(Offset - direction * Size * ArrowKeyStepFraction);
        if (!HandlesDrag(direction) || Vector2.Distance(goal, Offset) < MinArrowKeyStep)
            return false;
        ScrollToOffset(goal, ShowSeconds);
        return true;
    }

    protected override void OnResized() => MoveContentTo(Offset);

    protected override void OnUpdate()
    {
        if (Input.WasPointerPressed && IsPressedInside)
            Stop();
        if (_isDragged)
            MeasureDragSpeed();
        else if (_rate > 0)
            ApplyInertia();
        else if (Offset != ClampOffset(Offset))
            MoveContentTo(Offset);
        _before = Offset;
    }

    /// <summary>Whether the pointer is pressing or dragging the list or an element inside the list.</summary>
    bool IsPressedInside =>
        PointerRouter.PressedElement is { } holder
        && (holder == this || holder.Object.IsDescendantOf(Object));

    void MeasureDragSpeed()
    {
        if (Clock.UnscaledDelta > 0)
            _speed = Vector2.Lerp(
                _speed,
                (Offset - _before) / Clock.UnscaledDelta,
                PointerRouter.DragSpeedLerpFactor
            );
    }

    void ApplyInertia()
    {
        MoveContentTo(Vector2.Lerp(Offset, _goal, 1 - MathF.Exp(-_rate * Clock.UnscaledDelta)));
        if (Vector2.Distance(Offset, _goal) < GoalTolerance)
            Stop();
    }

    void GlideTowards(Vector2 goal, float rate)
    {
        Tweens.Kill(this);
        (_goal, _rate) = (ClampOffset(goal), rate);
    }

    void Stop()
    {
        Tweens.Kill(this);
        _goal = Offset;
        _speed = Vector2.Zero;
        _rate = 0;
    }

    /// <summary>Converts a distance on the canvas to the list's own units, which differ if the list is scaled.</summary>
    Vector2 CanvasToLocalVector(Vector2 canvasVector) =>
        Matrix3x2.Invert(ToCanvasMatrix, out var back)
            ? Vector2.TransformNormal(canvasVector, back)
            : Vector2.Zero;

    /// <summary>Scrolls to an offset without an animation, or as close to the offset as the size of the content allows.</summary>
    protected void MoveContentTo(Vector2 offset)
    {
        if (Content is null)
            return;
        Content.AnchoredPosition = ClampOffset(offset);
        OnScrolled();
    }

    Vector2 ClampOffset(Vector2 offset) =>
        new(Math.Clamp(offset.X, -ScrollRange.X, 0), Math.Clamp(offset.Y, 0, ScrollRange.Y));
}
