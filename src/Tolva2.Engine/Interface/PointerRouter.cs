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
    static Rect _heldArea;
    static Vector2 _start;
    static Vector2 _last;
    static bool _hasMoved;

    /// <summary>The element that is being pressed or dragged, or null. The game world ignores the pointer meanwhile.</summary>
    public static Element? PressedElement => _dragged.AliveOrNull() ?? _held.AliveOrNull();

    /// <summary>Whether the pointer is still over the element that it pressed.</summary>
    internal static bool IsOverPressedElement =>
        PressedElement is { } holder && IsPointOn(holder, Input.PointerPosition);

    /// <summary>Weight of the current frame, from 0 to 1, when the speed of a drag is averaged over the last frames.</summary>
    public static float DragSpeedLerpFactor => Maths.GetLerpFactor(Clock.UnscaledDelta, 0.4f);

    internal static void Update()
    {
        CancelOutdatedPress();
        if (Input.WheelDelta != 0)
            DispatchWheel(Input.WheelDelta);
        if (Input.WasPointerPressed)
            BeginPress(Input.PointerPosition);
        if (Input.IsPointerDown && Input.PointerPosition != _last)
            MovePointer(Input.PointerPosition);
        if (Input.WasPointerReleased)
            EndPress(Input.PointerPosition);
        _last = Input.PointerPosition;
    }

    internal static void Reset() => (_held, _dragged) = (null, null);

    /// <summary>Returns the topmost element that receives pointer events at a point of the canvas, or null.</summary>
    public static Element? HitTest(Vector2 canvasPosition)
    {
        for (var i = UserInterface.Layers.Count - 1; i >= 0; i--)
            if (
                UserInterface.IsVisible(UserInterface.Layers[i])
                && HitTestTree(UserInterface.Layers[i].Object, canvasPosition) is { } found
            )
                return found;
        return null;
    }

    /// <summary>Whether the element and all its parents are set to react to clicks.</summary>
    internal static bool IsInteractiveInHierarchy(Element element)
    {
        for (var at = element; at is not null; at = at.ParentElement)
            if (!at.IsInteractive)
                return false;
        return true;
    }

    static void BeginPress(Vector2 canvasPosition)
    {
        _start = canvasPosition;
        _last = canvasPosition;
        _hasMoved = false;
        _dragged = null;
        _held = HitTest(canvasPosition);
        if (_held is not null && !IsInteractiveInHierarchy(_held))
            _held = null;
        _heldArea = _held?.CanvasArea ?? default;
        InvokeSafely(_held, held => held.OnPointerDown(canvasPosition));
    }

    static void MovePointer(Vector2 canvasPosition)
    {
        if (!_hasMoved && Vector2.Distance(canvasPosition, _start) > DragThreshold)
            BeginDrag(canvasPosition - _start);
        var by = canvasPosition - _last;
        InvokeSafely(PressedElement, holder => holder.OnDrag(canvasPosition, by));
    }

    /// <summary>Hands a drag to the innermost element that handles it, such as the list around a pressed button.</summary>
    static void BeginDrag(Vector2 movement)
    {
        _hasMoved = true;
        var taker = _held.AliveOrNull();
        while (taker is not null && !taker.HandlesDrag(movement))
            taker = taker.ParentElement;
        if (taker is null || taker == _held)
            return;
        InvokeSafely(_held, static held => held.OnPointerCancelled());
        (_dragged, _held) = (taker, null);
    }

    static void EndPress(Vector2 canvasPosition)
    {
        var holder = PressedElement;
        var isInside = holder is not null && holder == _held && HitTest(canvasPosition) == holder;
        Reset();
        InvokeSafely(holder, element => element.OnPointerUp(canvasPosition, isInside));
    }

    static void DispatchWheel(float notches)
    {
        for (var at = HitTest(Input.PointerPosition); at is not null; at = at.ParentElement)
            if (IsInteractiveInHierarchy(at) && at.OnMouseWheel(notches))
                return;
    }

    /// <summary>Cancels the current press if the pressed element was disabled or is no longer interactive.</summary>
    static void CancelOutdatedPress()
    {
        if (
            PressedElement is { } holder
            && !(holder.IsActiveAndEnabled && IsInteractiveInHierarchy(holder))
        )
            CancelPress();
    }

    /// <summary>Releases the pressed or dragged element without clicking it.</summary>
    internal static void CancelPress()
    {
        var holder = PressedElement;
        Reset();
        InvokeSafely(holder, static element => element.OnPointerCancelled());
    }

    internal static void InvokeSafely(Element? element, Action<Element> callback)
    {
        if (!element.IsAlive())
            return;
        try
        {
            callback(element);
        }
        catch (Exception e)
        {
            Log.Error($"Handling the input for {element} failed", e);
        }
    }

    /// <summary>Whether a point is on the element. Pressed elements may shrink, so their area before the press counts.</summary>
    static bool IsPointOn(Element element, Vector2 canvasPosition) =>
        (element == _held ? _heldArea.Contains(canvasPosition) : element.Contains(canvasPosition))
        || (!Camera.CanvasArea.Contains(canvasPosition) && CoversCanvas(element));

    /// <summary>Whether the element covers the whole canvas. Such an element also receives clicks beside the canvas.</summary>
    static bool CoversCanvas(Element element) =>
        element.CanvasArea.Intersection(Camera.CanvasArea).Size is var covered
        && covered.X > Camera.CanvasSize.X - 1
        && covered.Y > Camera.CanvasSize.Y - 1;

    static Element? HitTestTree(SceneObject sceneObject, Vector2 canvasPosition)
    {
        var element = sceneObject.Element;
        if (element is { IgnoresPointer: true } or { Alpha: <= UserInterface.MaxInvisibleAlpha })
            return null;
        if (element is { ClipsChildren: true } && !element.Contains(canvasPosition))
            return null;
        for (var i = sceneObject.ChildCount - 1; i >= 0; i--)
            if (
                UserInterface.IsDrawnWithParent(sceneObject.ChildList[i])
                && HitTestTree(sceneObject.ChildList[i], canvasPosition) is { } found
            )
                return found;
        return
            element is { IsPointerTarget: true, Enabled: true }
            && IsPointOn(element, canvasPosition)
            ? element
            : null;
    }
}
