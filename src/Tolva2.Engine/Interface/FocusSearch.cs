namespace Tolva2.Engine;

/// <summary>Finds the element to which <see cref="MenuFocus"/> moves the focus.</summary>
static class FocusSearch
{
    /// <summary>How much more sideways distance counts than distance ahead when an arrow key picks the next element.</summary>
    const float SidewaysCost = 3;

    /// <summary>Added to the distance of elements that an arrow key should reach only if there is no better one.</summary>
    const float LastResortCost = 10_000;

    static readonly List<Element> Candidates = [];

    /// <summary>The element in the last search that fills the canvas, or null. It gets the focus if there is no other.</summary>
    public static Element? Backdrop { get; private set; }

    public static void Reset()
    {
        Backdrop = null;
        Candidates.Clear();
    }

    /// <summary>Returns the element to focus after an arrow key, or null. The focus leaves a list only at its end.</summary>
    public static Element? FindElementInDirection(Element focused, Vector2 direction)
    {
        CollectCandidates();
        var found = FindInOwnListsFirst(focused, direction);
        Candidates.Clear();
        return found;
    }

    static Element? FindInOwnListsFirst(Element focused, Vector2 direction)
    {
        var nearest = FindNearestInDirection(focused, direction);
        var isOnPage = false;
        for (var at = focused.ParentElement; at is not null; at = at.ParentElement)
        {
            if (at is ScrollView list)
            {
                // In the scrolling direction of a list, elements far to the side count too, since the last row may hold only one card.
                var isAlongList = list.HandlesDrag(direction);
                if (FindNearestInDirection(focused, direction, list, isAlongList) is { } next)
                    return next;
                isOnPage |= isAlongList && direction.Y != 0;
            }
            // Left and right go along a row to its end, even if an element above or below the row is nearer.
            if (
                direction.X != 0
                && at is StackPanel { IsHorizontal: true }
                && FindNearestInDirection(focused, direction, at) is { } neighbour
            )
                return neighbour;
            if (nearest?.Object.IsDescendantOf(at.Object) != true && at.TryKeepFocus(direction))
                return null;
        }
        if (nearest is not null || direction.Y == 0)
            return nearest;
        // The buttons above or below may all be far to the side, such as the one that closes a popup.
        var distant = FindNearestInDirection(focused, direction, anywhere: true);
        return isOnPage || (distant is not null && !IsBeside(focused, distant, direction))
            ? distant
            : null;
    }

    /// <summary>Returns the nearest element in this direction, or null.</summary>
    /// <param name="parent">List or row in which the element must be, or null for the whole canvas.</param>
    /// <param name="anywhere">Whether to include elements that lie more to the side than ahead.</param>
    static Element? FindNearestInDirection(
        Element focused,
        Vector2 direction,
        Element? parent = null,
        bool anywhere = false
    )
    {
        var (nearest, least) = ((Element?)null, float.PositiveInfinity);
        foreach (var other in Candidates)
        {
            if (
                other == focused
                || (parent is not null && !other.Object.IsDescendantOf(parent.Object))
            )
                continue;
            var cost = GetCost(focused.CanvasArea, other.CanvasArea, direction, anywhere);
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

    /// <summary>Returns the largest button or, without any buttons, the largest other element that can get the focus.</summary>
    public static Element? FindLargestElement(bool isCostlyToPress)
    {
        CollectCandidates();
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

    /// <summary>Returns the cost of moving the focus to an area. The lowest cost wins; infinity means out of reach.</summary>
    /// <param name="anywhere">Whether to include areas that lie more to the side than ahead.</param>
    static float GetCost(Rect from, Rect to, Vector2 direction, bool anywhere)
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

    static void CollectCandidates()
    {
        Candidates.Clear();
        Backdrop = null;
        foreach (var layer in UserInterface.Layers)
            if (UserInterface.IsVisible(layer))
                CollectCandidatesIn(layer.Object);
    }

    static void CollectCandidatesIn(SceneObject sceneObject)
    {
        if (sceneObject.Element is { } element && CanGetFocus(element))
        {
            if (FillsCanvas(element))
                Backdrop = element;
            else
                Candidates.Add(element);
        }
        foreach (var child in sceneObject.ChildList)
            if (UserInterface.IsDrawnWithParent(child))
                CollectCandidatesIn(child);
    }

    /// <summary>Whether the element fills the canvas. Such an element gets the focus only if there is no smaller one.</summary>
    public static bool FillsCanvas(Element? element) =>
        element is not null
        && element.Size.X >= Camera.CanvasSize.X
        && element.Size.Y >= Camera.CanvasSize.Y;

    /// <summary>Whether the element can get the focus now. This includes elements that a list has scrolled out of view.</summary>
    public static bool CanGetFocus(Element element)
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
}
