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
    static Vector2 _start;
    static Vector2 _last;

    /// <summary>Whether an element holds the pointer, so that the game below does not follow it.</summary>
    public static bool IsHolding => _held.IsAlive() || _dragged.IsAlive();

    internal static void Run()
    {
        if (Input.WasPointerPressed)
            Press(Input.Pointer);
        if (Input.IsPointerDown && Input.Pointer != _last)
            Move(Input.Pointer);
        if (Input.WasPointerReleased)
            Release(Input.Pointer);
        _last = Input.Pointer;
    }

    /// <summary>Ends what the element has begun with the pointer.</summary>
    internal static void Forget(Element element)
    {
        if (_held == element)
        {
            _held = null;
            element.OnPointerCancelled();
        }
        if (_dragged == element)
            _dragged = null;
    }

    internal static void Reset() => (_held, _dragged) = (null, null);

    /// <summary>The topmost element that takes the pointer at this place of the canvas.</summary>
    public static Element? TopmostAt(Vector2 place)
    {
        for (var i = Interface.Roots.Count - 1; i >= 0; i--)
            if (Search(Interface.Roots[i].Object, place) is { } found)
                return found;
        return null;
    }

    static void Press(Vector2 place)
    {
        (_start, _last) = (place, place);
        _held = TopmostAt(place);
        if (_held is not null && IsInteractive(_held))
            _held.OnPointerDown(place);
        else
            _held = null;
    }

    static void Move(Vector2 place)
    {
        if (_dragged is null && Vector2.Distance(place, _start) > DragThreshold)
            BeginDrag(place - _start);
        (_dragged.OrNull() ?? _held.OrNull())?.OnDrag(place, place - _last);
    }

    /// <summary>A list takes a movement along it away from the button on which it began.</summary>
    static void BeginDrag(Vector2 movement)
    {
        var taker = _held;
        while (taker is not null && !taker.TakesDrag(movement))
            taker = taker.ParentElement;
        if (taker is null)
            return;
        if (taker != _held)
            _held?.OnPointerCancelled();
        (_dragged, _held) = (taker, taker == _held ? _held : null);
    }

    static void Release(Vector2 place)
    {
        var (held, dragged) = (_held.OrNull(), _dragged.OrNull());
        (_held, _dragged) = (null, null);
        held?.OnPointerUp(place, held.Contains(place));
        if (dragged != held)
            dragged?.OnPointerUp(place, isInside: false);
    }

    static bool IsInteractive(Element element)
    {
        for (var at = element; at is not null; at = at.ParentElement)
            if (!at.IsInteractive)
                return false;
        return true;
    }

    static Element? Search(SceneObject thing, Vector2 place)
    {
        if (!thing.IsActiveInHierarchy)
            return null;
        var element = thing.Get<Element>();
        if (element is { Clips: true } && !element.Contains(place))
            return null;
        for (var i = thing.ChildCount - 1; i >= 0; i--)
            if (Search(thing.Children[i], place) is { } found)
                return found;
        return element is { TakesPointer: true } && element.Contains(place) ? element : null;
    }
}
