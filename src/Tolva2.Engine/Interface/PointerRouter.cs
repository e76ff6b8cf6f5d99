using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Brings the pointer to the topmost element under it. A press belongs to one element until it is let go, or until a
/// movement turns it into the scrolling of something around it.
/// </summary>
public static class PointerRouter
{
    const float DragThreshold = 14;

    static Element? _held;
    static Element? _dragged;
    static Area _heldArea;
    static Vector2 _start;
    static Vector2 _last;
    static bool _hasMoved;

    /// <summary>The element that has the pointer until it is let go; the game below leaves the pointer alone meanwhile.</summary>
    public static Element? Holder => _dragged.OrNull() ?? _held.OrNull();

    /// <summary>Whether the pointer still stands on what it has pressed.</summary>
    internal static bool IsOnHolder => Holder is { } holder && IsOn(holder, Input.Pointer);

    /// <summary>How much this frame says about the speed of the hand.</summary>
    public static float Freshness => Maths.ShareIn(Clock.UnscaledDelta, 0.4f);

    internal static void Run()
    {
        DropWhatIsGone();
        if (Input.Wheel != 0)
            Turn(Input.Wheel);
        if (Input.WasPointerPressed)
            Press(Input.Pointer);
        if (Input.IsPointerDown && Input.Pointer != _last)
            Move(Input.Pointer);
        if (Input.WasPointerReleased)
            Release(Input.Pointer);
        _last = Input.Pointer;
    }

    internal static void Reset() => (_held, _dragged) = (null, null);

    /// <summary>The topmost element that takes the pointer at this place of the canvas.</summary>
    public static Element? TopmostAt(Vector2 place)
    {
        for (var i = Interface.Layers.Count - 1; i >= 0; i--)
            if (
                Interface.IsVisible(Interface.Layers[i])
                && Search(Interface.Layers[i].Object, place) is { } found
            )
                return found;
        return null;
    }

    /// <summary>Whether the element and all around it answer to the player.</summary>
    internal static bool IsInteractive(Element element)
    {
        for (var at = element; at is not null; at = at.ParentElement)
            if (!at.IsInteractive)
                return false;
        return true;
    }

    static void Press(Vector2 place)
    {
        (_start, _last, _hasMoved, _dragged) = (place, place, false, null);
        _held = TopmostAt(place);
        if (_held is not null && !IsInteractive(_held))
            _held = null;
        _heldArea = _held?.CanvasArea ?? default;
        Tell(_held, held => held.OnPointerDown(place));
    }

    static void Move(Vector2 place)
    {
        if (!_hasMoved && Vector2.Distance(place, _start) > DragThreshold)
            BeginDrag(place - _start);
        var by = place - _last;
        Tell(Holder, holder => holder.OnDrag(place, by));
    }

    /// <summary>A list takes a movement along it away from the button on which it began.</summary>
    static void BeginDrag(Vector2 movement)
    {
        _hasMoved = true;
        var taker = _held.OrNull();
        while (taker is not null && !taker.TakesDrag(movement))
            taker = taker.ParentElement;
        if (taker is null || taker == _held)
            return;
        Tell(_held, static held => held.OnPointerCancelled());
        (_dragged, _held) = (taker, null);
    }

    static void Release(Vector2 place)
    {
        var holder = Holder;
        var isInside = holder is not null && holder == _held && TopmostAt(place) == holder;
        Reset();
        Tell(holder, element => element.OnPointerUp(place, isInside));
    }

    static void Turn(float notches)
    {
        for (var at = TopmostAt(Input.Pointer); at is not null; at = at.ParentElement)
            if (at.OnWheel(notches))
                return;
    }

    /// <summary>An element that is switched off, or may no longer be pressed, loses the pointer.</summary>
    static void DropWhatIsGone()
    {
        if (Holder is not { } holder || (holder.IsActiveAndEnabled && IsInteractive(holder)))
            return;
        Reset();
        Tell(holder, static element => element.OnPointerCancelled());
    }

    internal static void Tell(Element? element, Action<Element> what)
    {
        if (!element.IsAlive())
            return;
        try
        {
            what(element);
        }
        catch (Exception e)
        {
            Log.Error($"The pointer on {element} failed", e);
        }
    }

    /// <summary>What is held keeps the room that it had, since it may give way under the finger.</summary>
    static bool IsOn(Element element, Vector2 place) =>
        (element == _held ? _heldArea.Contains(place) : element.Contains(place))
        || (!Camera.CanvasArea.Contains(place) && CoversCanvas(element));

    /// <summary>Then nothing beside the canvas is reached through it either.</summary>
    static bool CoversCanvas(Element element) =>
        element.CanvasArea.Intersection(Camera.CanvasArea).Size is var covered
        && covered.X > Camera.Canvas.X - 1
        && covered.Y > Camera.Canvas.Y - 1;

    static Element? Search(SceneObject thing, Vector2 place)
    {
        var element = thing.Element;
        if (element is { IsPassedThrough: true } or { Alpha: <= Interface.LeastVisible })
            return null;
        if (element is { Clips: true } && !element.Contains(place))
            return null;
        for (var i = thing.ChildCount - 1; i >= 0; i--)
            if (
                Interface.IsInSameLayer(thing.ChildList[i])
                && Search(thing.ChildList[i], place) is { } found
            )
                return found;
        return element is { TakesPointer: true, Enabled: true } && IsOn(element, place)
            ? element
            : null;
    }
}
