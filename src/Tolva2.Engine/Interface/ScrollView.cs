using System.Numerics;

namespace Tolva2.Engine;

/// <summary>A window onto something larger, which is moved by drag, wheel and arrows and comes to rest by itself.</summary>
public class ScrollView : Element
{
    const float WheelStep = 160;

    /// <summary>Shares of the remaining way that are covered in a second: after a throw, and after a turn of the wheel.</summary>
    const float ThrowRate = 4;
    const float WheelRate = 14;

    /// <summary>How far the edge fades behind which the content goes on.</summary>
    const float SoftEdge = 48;

    const float NearEnough = 0.5f;
    const float ShowSeconds = 0.2f;

    /// <summary>How much of the view an arrow moves where it finds no button, and what is not worth a step of its own.</summary>
    const float ArrowShare = 0.4f;
    const float LeastStep = 60;

    Vector2 _goal;
    Vector2 _speed;
    Vector2 _before;
    float _rate;
    bool _isDragged;
    Tween? _glide;

    public ScrollView()
    {
        TakesPointer = true;
        Clips = true;
    }

    /// <summary>What is moved; it hangs on the upper left corner.</summary>
    public Element? Content { get; private set; }

    public bool IsHorizontal { get; set; }

    public bool IsVertical { get; set; } = true;

    /// <summary>From 0 at the left or lower end to 1.</summary>
    public Vector2 Position01
    {
        get => new(Room.X <= 0 ? 0 : -Offset.X / Room.X, Room.Y <= 0 ? 1 : 1 - Offset.Y / Room.Y);
        set => Offset = new(-value.X * Room.X, (1 - value.Y) * Room.Y);
    }

    /// <summary>How far the content was moved to the right and up. Setting it ends every movement.</summary>
    public Vector2 Offset
    {
        get => Content?.AnchoredPosition ?? default;
        set
        {
            MoveTo(value);
            Stop();
        }
    }

    /// <summary>Whether it is dragged, or on its way somewhere.</summary>
    public bool IsMoving => _isDragged || _rate > 0 || _glide is { IsOver: false };

    /// <summary>How far the left, lower, right and upper edges fade: never farther than the content goes on behind them.</summary>
    internal Vector4 SoftEdges =>
        Vector4.Clamp(
            new(-Offset.X, Room.Y - Offset.Y, Room.X + Offset.X, Offset.Y),
            Vector4.Zero,
            new Vector4(
                IsHorizontal ? 1 : 0,
                IsVertical ? 1 : 0,
                IsHorizontal ? 1 : 0,
                IsVertical ? 1 : 0
            ) * SoftEdge
        );

    Vector2 Room => Vector2.Max(Vector2.Zero, (Content?.Size ?? default) - Size);

    /// <summary>The innermost list in which an element stands.</summary>
    public static ScrollView? Around(Element element)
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
        content.Place(new(0, 1));
        // What else hangs on the view lies over it.
        content.Object.SiblingIndex = 0;
    }

    /// <summary>Moves until the element stands in the middle, as far as there is room.</summary>
    public Tween CentreOn(Element item, float seconds)
    {
        Interface.Settle();
        return GlideTo(Offset + Inside.Centre - FromCanvas(item.CanvasCentre), seconds);
    }

    /// <summary>Moves just as far as it takes to see the whole element.</summary>
    public void Show(Element item)
    {
        var (area, seen) = (item.CanvasArea, CanvasArea);
        var by = new Vector2(
            Shift(area.X, area.Right, seen.X, seen.Right),
            Shift(area.Y, area.Top, seen.Y, seen.Top)
        );
        if (by != Vector2.Zero)
            GlideTo(Offset + WayFromCanvas(by), ShowSeconds);

        static float Shift(float from, float to, float least, float most) =>
            from < least ? least - from
            : to > most ? Math.Max(most - to, least - from)
            : 0;
    }

    /// <summary>Jumps there when it has no time.</summary>
    protected Tween GlideTo(Vector2 offset, float seconds)
    {
        Stop();
        if (seconds <= 0)
            MoveTo(offset);
        return _glide = Tweens
            .To(() => Offset, MoveTo, Within(offset), seconds)
            .WithTarget(this)
            .On(Pace.Unscaled);
    }

    /// <summary>Another part of the content came into view.</summary>
    protected virtual void OnScrolled() { }

    protected internal override bool TakesDrag(Vector2 movement) =>
        MathF.Abs(movement.X) > MathF.Abs(movement.Y)
            ? IsHorizontal && Room.X > 0
            : IsVertical && Room.Y > 0;

    protected internal override void OnPointerUp(Vector2 place, bool isInside)
    {
        if (!_isDragged)
            return;
        _isDragged = false;
        Throw(Offset + _speed / ThrowRate, ThrowRate);
    }

    protected internal override void OnPointerCancelled() => _isDragged = false;

    protected internal override void OnDrag(Vector2 place, Vector2 by)
    {
        _isDragged = true;
        by *= new Vector2(IsHorizontal ? 1 : 0, IsVertical ? 1 : 0);
        MoveTo(Offset + WayFromCanvas(by));
    }

    protected internal override bool OnWheel(float notches)
    {
        var way = IsVertical ? new Vector2(0, -notches) : new(notches, 0);
        if (!TakesDrag(way))
            return false;
        // Turned again before the list has come to rest, the wheel adds to the way that is left.
        var from = _rate > 0 ? _goal : Offset;
        // What lies around the list may have the rest.
        if (Vector2.Distance(Within(from + way * WheelStep), from) < NearEnough)
            return _rate > 0;
        Throw(from + way * WheelStep, WheelRate);
        return true;
    }

    /// <summary>Where there is no button left to choose, an arrow leads on until the end is seen.</summary>
    protected internal override bool OnArrowOut(Vector2 direction)
    {
        var goal = Within(Offset - direction * Size * ArrowShare);
        if (!TakesDrag(direction) || Vector2.Distance(goal, Offset) < LeastStep)
            return false;
        GlideTo(goal, ShowSeconds);
        return true;
    }

    protected override void OnResized() => MoveTo(Offset);

    protected override void OnUpdate()
    {
        if (Input.WasPointerPressed && IsHeld)
            Stop();
        if (_isDragged)
            Measure();
        else if (_rate > 0)
            Glide();
        else if (Offset != Within(Offset))
            MoveTo(Offset);
        _before = Offset;
    }

    /// <summary>Whether the pointer holds the list or something on it.</summary>
    bool IsHeld =>
        PointerRouter.Holder is { } holder && (holder == this || holder.Object.IsBelow(Object));

    void Measure()
    {
        if (Clock.UnscaledDelta > 0)
            _speed = Vector2.Lerp(
                _speed,
                (Offset - _before) / Clock.UnscaledDelta,
                PointerRouter.Freshness
            );
    }

    void Glide()
    {
        MoveTo(Vector2.Lerp(Offset, _goal, 1 - MathF.Exp(-_rate * Clock.UnscaledDelta)));
        if (Vector2.Distance(Offset, _goal) < NearEnough)
            Stop();
    }

    void Throw(Vector2 goal, float rate)
    {
        Tweens.Kill(this);
        (_goal, _rate) = (Within(goal), rate);
    }

    void Stop()
    {
        Tweens.Kill(this);
        (_goal, _speed, _rate) = (Offset, Vector2.Zero, 0);
    }

    /// <summary>A movement in the list's own units, which may be shown larger or smaller.</summary>
    Vector2 WayFromCanvas(Vector2 way) =>
        Matrix3x2.Invert(ToCanvas, out var back)
            ? Vector2.TransformNormal(way, back)
            : Vector2.Zero;

    /// <summary>Moves as far as there is room.</summary>
    protected void MoveTo(Vector2 offset)
    {
        if (Content is null)
            return;
        Content.AnchoredPosition = Within(offset);
        OnScrolled();
    }

    Vector2 Within(Vector2 offset) =>
        new(Math.Clamp(offset.X, -Room.X, 0), Math.Clamp(offset.Y, 0, Room.Y));
}
