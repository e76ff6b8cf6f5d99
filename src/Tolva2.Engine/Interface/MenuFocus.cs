using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Control of menus by keyboard and gamepad. Arrow keys or the stick move the focus from element to element, and Enter or gamepad
/// A presses the element that has it. A frame marks this element until the player uses the pointer.
/// </summary>
public static class MenuFocus
{
    /// <summary>How much more sideways distance counts than distance ahead when an arrow key picks the next element.</summary>
    const float SidewaysCost = 3;

    /// <summary>Added to the distance of elements that an arrow key should reach only if there is no better one.</summary>
    const float LastResortCost = 10_000;

    const float GlidePerSecond = 25;

    /// <summary>How far the frame moves away from the focused element and back, in canvas units.</summary>
    const float PulseSize = 5;
    const float PulsesPerSecond = 0.9f;

    /// <summary>Least distance of the focused area from the edge of the window, where the frame would be cut off.</summary>
    const float WindowMargin = 24;
    const int MaxHistoryLength = 16;

    /// <summary>How long menus ignore Enter after a match, because the player may not have noticed the menu yet.</summary>
    const float SecondsToRest = 0.5f;

    static readonly Key[] ConfirmKeys = [Key.Enter, Key.PadA];
    static readonly Key[] BackKeys = [Key.Escape, Key.PadB, Key.PadStart];

    /// <summary>Keys that end the editing of a text field and then do nothing else.</summary>
    static readonly Key[] KeysThatEndEditing =
    [
        Key.Escape,
        Key.Tab,
        Key.Up,
        Key.Down,
        Key.PadA,
        Key.PadB,
        Key.PadStart,
    ];

    static readonly List<Element> Candidates = [];

    /// <summary>Elements that had the focus before, the latest at the end. When a popup closes, they can get it back.</summary>
    static readonly List<Element> FocusHistory = [];

    static Element? _backdrop;
    static Element? _pressed;
    static Vector2 _frameFrom;
    static Vector2 _frameTo;
    static double _pressesCountFrom;
    static bool _isUsed;

    /// <summary>Whether the focused element is a default, picked anew in each frame until an arrow key is used.</summary>
    static bool _isGuess;

    /// <summary>Whether keyboard and gamepad control the menus. Turn this off while they steer a character.</summary>
    public static bool IsEnabled { get; set; } = true;

    /// <summary>Whether a match runs behind the menus. A new menu then ignores Enter until the player releases it.</summary>
    public static bool IsMatchRunning { get; set; }

    public static Element? FocusedElement { get; private set; }

    /// <summary>
    /// The picture that frames the element that has the focus. It is stretched to the element's size, and its overhang surrounds
    /// the element.
    /// </summary>
    public static Picture FocusFrame
    {
        get =>
            field ??= Picture.GetOrMake(
                "Focus",
                100,
                100,
                drawing =>
                {
                    drawing.Stroke(
                        Shape.Box(-6, -6, 112, 112, 46),
                        Colour.Black.WithAlpha(0.35f),
                        12
                    );
                    drawing.Stroke(Shape.Box(-6, -6, 112, 112, 46), Colour.White, 7);
                },
                sliceBorder: 47,
                overhang: 12
            );
        set;
    }

    /// <summary>Moves the focus to an element and scrolls that element into view. Null removes the focus.</summary>
    public static void SetFocus(Element? element)
    {
        SetFocusedElement(element);
        if (element is null)
            return;
        SetDefaultFocus(element);
        for (
            var list = ScrollView.FindContaining(element);
            list is not null;
            list = ScrollView.FindContaining(list)
        )
            list.ScrollIntoView(element);
    }

    /// <summary>Makes this element the next one to get the focus when no element has it, for example in a new popup.</summary>
    public static void SetDefaultFocus(Element element)
    {
        FocusHistory.Remove(element);
        if (FocusHistory.Count == MaxHistoryLength)
            FocusHistory.RemoveAt(0);
        FocusHistory.Add(element);
    }

    internal static void Update()
    {
        UpdateFocus();
        if (FocusedElement is not null)
            GlideFrameTo(FocusedElement);
    }

    static void UpdateFocus()
    {
        DetectInputDevice();
        FocusHistory.RemoveAll(static place => place.IsDestroyed);
        if (!IsEnabled || TextField.EditedField is not null)
        {
            SetFocusedElement(null);
            if (IsEnabled)
                MenuNavigationInput.IgnoreHeldDirection();
            else
                IgnoreKeysBriefly();
            if (
                TextField.EditedField is { } field
                && !(field.NextField is not null && Input.WasPressed(Key.Tab))
                && Array.Exists(KeysThatEndEditing, Input.ConsumePress)
            )
                field.Submit();
            return;
        }
        var seen = FocusedElement;
        if (FocusedElement is not null && (!_isUsed || _isGuess || !CanGetFocus(FocusedElement)))
            SetFocusedElement(null);
        if (FocusedElement is null && _isUsed)
            RestoreFocus();
        // Enter presses only an element that already had the focus in the last frame. Exception: if no element had it, Enter may
        // also press one that was set by SetDefaultFocus and costs nothing.
        var isSeen = FocusedElement == seen || FillsCanvas(FocusedElement);
        var isMeant =
            isSeen || (seen is null && !_isGuess && FocusedElement?.IsCostlyToPress != true);
        HandleConfirmKeys(TryEndEnterKeyDelay() && isMeant);
        if (
            MenuNavigationInput.ReadFocusMovement() is var direction
            && direction != Vector2.Zero
            && isSeen
        )
            MoveFocus(direction);
    }

    internal static void Draw(Painter painter, DrawList list)
    {
        if (
            FocusedElement is null
            || FillsCanvas(FocusedElement)
            || !UserInterface.IsVisible(FocusedElement)
        )
            return;
        var pulse = (1 - MathF.Cos((float)(Clock.RealTime * PulsesPerSecond % 1) * MathF.Tau)) / 2;
        var size = _frameTo - _frameFrom;
        painter.AddPictureToCanvas(
            list,
            FocusFrame,
            new Rect(_frameFrom.X, _frameFrom.Y, size.X, size.Y).Shrunk(-pulse * PulseSize)
        );
        DrawLabelsOverFrame(painter, list, FocusedElement.Object);
    }

    /// <summary>Draws the children that cover the frame a second time, because the frame was drawn over them.</summary>
    static void DrawLabelsOverFrame(Painter painter, DrawList list, SceneObject parent)
    {
        foreach (var child in parent.ChildList)
            if (child.Element is { CoversFocusFrame: true } label)
                painter.PaintLayer(label, list);
            else
                DrawLabelsOverFrame(painter, list, child);
    }

    internal static void Reset()
    {
        (FocusedElement, _backdrop, _pressed) = (null, null, null);
        (IsEnabled, IsMatchRunning, _isUsed, _isGuess, _pressesCountFrom) = (
            true,
            false,
            false,
            false,
            0
        );
        Candidates.Clear();
        FocusHistory.Clear();
        MenuNavigationInput.Reset();
    }

    /// <summary>Hides the focus when the player clicks. The next key press shows it again, on the clicked element.</summary>
    static void DetectInputDevice()
    {
        if (Input.WasPointerPressed)
        {
            _isUsed = false;
            if (
                PointerRouter.PressedElement is { IsFocusable: true } pressed
                && !FillsCanvas(pressed)
            )
                SetDefaultFocus(pressed);
        }
        else if (
            Array.Exists(ConfirmKeys, Input.WasPressed)
            || MenuNavigationInput.HasDirectionInput
            || Array.Exists(BackKeys, Input.WasPressed)
        )
            _isUsed = true;
    }

    static void IgnoreKeysBriefly()
    {
        MenuNavigationInput.IgnoreKeysBriefly();
        _pressesCountFrom = Clock.RealTime + SecondsToRest;
    }

    static bool TryEndEnterKeyDelay()
    {
        if (Clock.RealTime >= _pressesCountFrom)
            return true;
        if (
            IsMatchRunning
            && Array.Exists(ConfirmKeys, static key => Input.IsDown(key) || Input.WasPressed(key))
        )
            _pressesCountFrom = Clock.RealTime + SecondsToRest;
        return false;
    }

    /// <summary>Passes presses of Enter and gamepad A to the focused element. Cancels a press if the focus moves.</summary>
    /// <param name="acceptsNewPresses">False to ignore new presses, because the player may not know yet what has the focus.</param>
    static void HandleConfirmKeys(bool acceptsNewPresses)
    {
        foreach (var key in ConfirmKeys)
        {
            if (Input.WasPressed(key) && acceptsNewPresses)
            {
                if (!FillsCanvas(FocusedElement) && !_isGuess)
                    SetFocus(FocusedElement);
                PointerRouter.InvokeSafely(_pressed = FocusedElement, static element =>
                    element.OnEnter(true)
                );
            }
            if (!Input.WasReleased(key))
                continue;
            if (_pressed == FocusedElement)
                PointerRouter.InvokeSafely(_pressed, static element => element.OnEnter(false));
            else
                PointerRouter.InvokeSafely(_pressed, static element =>
                    element.OnPointerCancelled()
                );
            _pressed = null;
        }
    }

    static void MoveFocus(Vector2 direction)
    {
        if (FocusedElement is not { } chosen || FillsCanvas(chosen))
            return;
        SetFocus(chosen);
        if (chosen.OnArrowKey(direction))
            return;
        CollectFocusCandidates();
        if (FindElementInDirection(chosen, direction) is { } next)
            SetFocus(next);
        Candidates.Clear();
    }

    /// <summary>Returns the element to focus after an arrow key, or null. The focus leaves a list only at its end.</summary>
    static Element? FindElementInDirection(Element focused, Vector2 direction)
    {
        var nearest = FindNearestInDirection(focused, direction);
        for (var at = focused.ParentElement; at is not null; at = at.ParentElement)
        {
            if (
                at is ScrollView list
                && FindNearestInDirection(focused, direction, list) is { } next
            )
                return next;
            if (nearest?.Object.IsDescendantOf(at.Object) != true && at.TryKeepFocus(direction))
                return null;
        }
        return nearest;
    }

    static Element? FindNearestInDirection(
        Element focused,
        Vector2 direction,
        ScrollView? list = null
    )
    {
        var (nearest, least) = ((Element?)null, float.PositiveInfinity);
        // In the scrolling direction of a list, elements far to the side count too, since the last row may hold only one card.
        var isAlongList = list?.HandlesDrag(direction) ?? false;
        foreach (var other in Candidates)
        {
            if (other == focused || (list is not null && !other.Object.IsDescendantOf(list.Object)))
                continue;
            var cost = GetFocusMoveCost(
                focused.CanvasArea,
                other.CanvasArea,
                direction,
                isAlongList
            );
            if (
                cost < least
                && (IsBeside(focused, other, direction) || IsScrolledOutOfView(focused, other))
            )
                cost += LastResortCost;
            if (cost < least)
                (nearest, least) = (other, cost);
        }
        return nearest;
    }

    /// <summary>
    /// Whether the other element lies beside the focused one instead of ahead. For the right arrow key, for example, that is an
    /// element above or below the focused one: horizontally, the two overlap by more than half of the smaller width.
    /// </summary>
    static bool IsBeside(Element focused, Element other, Vector2 direction)
    {
        var (from, to) = (focused.CanvasArea, other.CanvasArea);
        if (from.Contains(to) || to.Contains(from))
            return false;
        var (shared, smaller) =
            direction.X != 0
                ? (
                    Math.Min(from.Right, to.Right) - Math.Max(from.X, to.X),
                    Math.Min(from.Width, to.Width)
                )
                : (
                    Math.Min(from.Top, to.Top) - Math.Max(from.Y, to.Y),
                    Math.Min(from.Height, to.Height)
                );
        return shared > smaller / 2;
    }

    /// <summary>Whether the other element is scrolled out of view in another list. Arrow keys prefer visible elements.</summary>
    static bool IsScrolledOutOfView(Element focused, Element other) =>
        ScrollView.FindContaining(other) is { } list
        && !focused.Object.IsDescendantOf(list.Object)
        && !UserInterface.IsReachableByPointer(other);

    /// <summary>
    /// Moves the focus to the element that had it last. If that element is not available, the focus goes to one that had it
    /// before, or else to the largest button. Buttons that cost something come last, and only if an arrow key is used.
    /// </summary>
    static void RestoreFocus()
    {
        if (FocusHistory is [.., var last] && CanGetFocus(last))
        {
            SetFocus(last);
            return;
        }
        var place = FocusHistory.FindLast(static place =>
            !place.IsCostlyToPress && CanGetFocus(place)
        ) ?? FindLargestFocusCandidate(isCostlyToPress: false);
        if (
            place is null
            && MenuNavigationInput.IsNavigatingMenu
            && FindLargestFocusCandidate(isCostlyToPress: true) is { } costly
        )
        {
            SetFocus(costly);
            return;
        }
        SetFocusedElement(place ?? _backdrop);
        _isGuess = true;
    }

    static Element? FindLargestFocusCandidate(bool isCostlyToPress)
    {
        CollectFocusCandidates();
        Element? largest = null;
        // Other elements, such as a figure that arrow keys can turn, get the focus by themselves only if there is no button.
        var hasButton = Candidates.Exists(static candidate => candidate is Button);
        foreach (var candidate in Candidates)
            if (
                (candidate is Button || !hasButton)
                && (largest is null || SurfaceAreaOf(candidate) > SurfaceAreaOf(largest))
                && candidate.IsCostlyToPress == isCostlyToPress
            )
                largest = candidate;
        Candidates.Clear();
        return largest;

        static float SurfaceAreaOf(Element element) => element.Size.X * element.Size.Y;
    }

    static void SetFocusedElement(Element? element)
    {
        if (FocusedElement is null)
            (_frameFrom, _frameTo) = element is null ? default : GetFocusFrameCorners(element);
        (FocusedElement, _isGuess) = (element, false);
    }

    /// <summary>Returns the cost of moving the focus to an area. The lowest cost wins; infinity means out of reach.</summary>
    /// <param name="anywhere">Whether to include areas that lie more to the side than ahead.</param>
    static float GetFocusMoveCost(Rect from, Rect to, Vector2 direction, bool anywhere)
    {
        var way = to.Centre - from.Centre;
        var side = new Vector2(direction.Y, direction.X);
        var ahead = Vector2.Dot(way, direction);
        if (ahead <= 1)
            return float.PositiveInfinity;
        var (across, width) = (
            MathF.Abs(Vector2.Dot(way, side)),
            MathF.Abs(Vector2.Dot(from.Size + to.Size, side)) / 2
        );
        var gap = Math.Max(0, across - width);
        return gap > ahead && !anywhere
            ? float.PositiveInfinity
            : ahead + gap * SidewaysCost + across * 0.1f;
    }

    static void CollectFocusCandidates()
    {
        Candidates.Clear();
        _backdrop = null;
        foreach (var layer in UserInterface.Layers)
            if (UserInterface.IsVisible(layer))
                CollectFocusCandidatesIn(layer.Object);
    }

    static void CollectFocusCandidatesIn(SceneObject sceneObject)
    {
        if (sceneObject.Element is { } element && CanGetFocus(element))
        {
            if (FillsCanvas(element))
                _backdrop = element;
            else
                Candidates.Add(element);
        }
        foreach (var child in sceneObject.ChildList)
            if (UserInterface.IsDrawnWithParent(child))
                CollectFocusCandidatesIn(child);
    }

    /// <summary>Whether the element fills the canvas. Such an element gets the focus only if there is no smaller one.</summary>
    static bool FillsCanvas(Element? element) =>
        element is not null
        && element.Size.X >= Camera.CanvasSize.X
        && element.Size.Y >= Camera.CanvasSize.Y;

    /// <summary>Whether the element can get the focus now. This includes elements that a list has scrolled out of view.</summary>
    static bool CanGetFocus(Element element)
    {
        if (element.IsDestroyed || !element.IsFocusable || !UserInterface.IsVisible(element))
            return false;
        if (!PointerRouter.IsInteractiveInHierarchy(element))
            return false;
        if (UserInterface.IsReachableByPointer(element))
            return true;
        for (
            var list = ScrollView.FindContaining(element);
            list is not null;
            list = ScrollView.FindContaining(list)
        )
            if (UserInterface.IsReachableByPointer(list))
                return true;
        return false;
    }

    static void GlideFrameTo(Element element)
    {
        var (from, to) = GetFocusFrameCorners(element);
        var glide = 1 - MathF.Exp(-GlidePerSecond * Clock.UnscaledDelta);
        _frameFrom = Vector2.Lerp(_frameFrom, from, glide);
        _frameTo = Vector2.Lerp(_frameTo, to, glide);
    }

    static (Vector2 From, Vector2 To) GetFocusFrameCorners(Element element)
    {
        var area = element.FocusFrameArea;
        var margin = new Vector2(WindowMargin);
        var beyond = new Vector2((FullWidthElement.WindowWidth - Camera.CanvasSize.X) / 2, 0);
        return (
            Vector2.Max(new(area.X, area.Y), margin - beyond),
            Vector2.Min(new(area.Right, area.Top), Camera.CanvasSize + beyond - margin)
        );
    }
}
