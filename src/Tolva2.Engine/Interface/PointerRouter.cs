using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Sends pointer events to the topmost element under the pointer. This element gets all events until the release, unless the
/// press becomes a drag that a parent handles, such as a list.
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

    /// <summary>The element that is being pressed or dragged, or null. The game world ignores the pointer meanwhile.</summary>
    public static Element? Holder => _dragged.OrNull() ?? _held.OrNull();

    /// <summary>Whether the pointer is still over the element that it pressed.</summary>
    internal static bool IsOnHolder => Holder is { } holder && IsOn(holder, Input.Pointer);

    /// <summary>Weight of the current frame, from 0 to 1, when the speed of a drag is averaged over the last frames.</summary>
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

    /// <summary>Returns the topmost element that receives pointer events at a point of the canvas, or null.</summary>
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

    /// <summary>Whether the element and all its parents are set to react to clicks.</summary>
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

    /// <summary>Hands a drag to the innermost element that handles it, such as the list around a pressed button.</summary>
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

    /// <summary>Cancels the current press if the pressed element was disabled or is no longer interactive.</summary>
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

    /// <summary>Whether a point is on the element. Pressed elements may shrink, so their area before the press counts.</summary>
    static bool IsOn(Element element, Vector2 place) =>
        (element == _held ? _heldArea.Contains(place) : element.Contains(place))
        || (!Camera.CanvasArea.Contains(place) && CoversCanvas(element));

    /// <summary>Whether the element covers the whole canvas. Such an element also receives clicks beside the canvas.</summary>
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
