using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Lets arrows and pad choose among the buttons that the pointer could reach, and Enter and A press the chosen one. It is out
/// of sight until somebody uses it, and again when the pointer is used; in between, something is always chosen.
/// </summary>
public static class MenuFocus
{
    /// <summary>How much more a step to the side counts than one ahead.</summary>
    const float SidewaysCost = 3;

    /// <summary>Comes to what an arrow leads to only where there is nothing else.</summary>
    const float LastResortCost = 10_000;

    const float FrameMargin = 12;
    const float GlidePerSecond = 25;
    const int MostPlaces = 16;

    /// <summary>In a match the same keys do something else, and a hand does not stop with it.</summary>
    const float SecondsToRest = 0.5f;

    static readonly Key[] PressKeys = [Key.Enter, Key.PadA];
    static readonly Key[] WaysOut = [Key.Escape, Key.PadB, Key.PadStart];

    /// <summary>The keys that end the writing of a line, and do nothing else then.</summary>
    static readonly Key[] KeysOutOfText =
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

    /// <summary>Where the choice stood, the last place at the end: it goes back there when what lay above is gone.</summary>
    static readonly List<Element> Places = [];

    static Element? _backdrop;
    static Element? _pressed;
    static Vector2 _frameFrom;
    static Vector2 _frameTo;
    static double _pressesCountFrom;
    static bool _isUsed;

    /// <summary>Whether the focus was only guessed: nobody has used the element yet, so it gives way to a better one.</summary>
    static bool _isGuess;

    /// <summary>Off while arrows and pad steer a character.</summary>
    public static bool IsOn { get; set; } = true;

    /// <summary>The character is steered again after this, so a hand may still hammer on its keys.</summary>
    public static bool IsOverGame { get; set; }

    public static Element? Chosen { get; private set; }

    /// <summary>Drawn around the chosen element, stretched to its size.</summary>
    public static Picture Frame
    {
        get =>
            field ??= Picture.Of(
                "Focus",
                100,
                100,
                drawing =>
                {
                    drawing.Line(Shape.Box(6, 6, 88, 88, 40), Colour.Black.WithAlpha(0.35f), 12);
                    drawing.Line(Shape.Box(6, 6, 88, 88, 40), Colour.White, 7);
                },
                border: 47
            );
        set;
    }

    /// <summary>Chooses an element, and scrolls to it where needed.</summary>
    public static void Choose(Element? element)
    {
        Show(element);
        if (element is null)
            return;
        Prefer(element);
        for (
            var list = ScrollView.Around(element);
            list is not null;
            list = ScrollView.Around(list)
        )
            list.Show(element);
    }

    /// <summary>Where the choice begins once it has nowhere else to be, rather than at the largest button.</summary>
    public static void Prefer(Element element)
    {
        Places.Remove(element);
        if (Places.Count == MostPlaces)
            Places.RemoveAt(0);
        Places.Add(element);
    }

    internal static void Run()
    {
        NoteWhoIsUsed();
        Places.RemoveAll(static place => place.IsDestroyed);
        if (!IsOn || TextField.Written is not null)
        {
            Show(null);
            if (IsOn)
                MenuSteps.Overlook();
            else
                LeaveToSteering();
            if (
                TextField.Written is { } field
                && !(field.Next is not null && Input.WasPressed(Key.Tab))
                && Array.Exists(KeysOutOfText, Input.TakePress)
            )
                field.Submit();
            return;
        }
        var seen = Chosen;
        if (Chosen is not null && (!_isUsed || _isGuess || !CanBeChosen(Chosen)))
            Show(null);
        if (Chosen is null && _isUsed)
            FindPlace();
        // Nobody means what he has not seen chosen, but for what the view itself is about.
        var isSeen = Chosen == seen || IsBackdrop(Chosen);
        var isMeant = isSeen || (seen is null && !_isGuess && Chosen?.IsCostly != true);
        Press(HaveKeysRested() && isMeant);
        if (MenuSteps.Next() is var direction && direction != Vector2.Zero && isSeen)
            Move(direction);
    }

    internal static void Draw(Painter painter, DrawList list)
    {
        if (Chosen is null || IsBackdrop(Chosen) || !Interface.IsVisible(Chosen))
            return;
        var (from, to) = Corners(Chosen);
        var glide = 1 - MathF.Exp(-GlidePerSecond * Clock.UnscaledDelta);
        _frameFrom = Vector2.Lerp(_frameFrom, from, glide);
        _frameTo = Vector2.Lerp(_frameTo, to, glide);
        var size = _frameTo - _frameFrom;
        painter.AddToCanvas(list, Frame, new(_frameFrom.X, _frameFrom.Y, size.X, size.Y));
    }

    internal static void Reset()
    {
        (Chosen, _backdrop, _pressed) = (null, null, null);
        (IsOn, IsOverGame, _isUsed, _isGuess, _pressesCountFrom) = (true, false, false, false, 0);
        Candidates.Clear();
        Places.Clear();
        MenuSteps.Reset();
    }

    /// <summary>The pointer takes the choice out of sight, and keys and pad bring it back to what was pressed last.</summary>
    static void NoteWhoIsUsed()
    {
        if (Input.WasPointerPressed)
        {
            _isUsed = false;
            if (PointerRouter.Holder is { TakesFocus: true } pressed && !IsBackdrop(pressed))
                Prefer(pressed);
        }
        else if (
            Array.Exists(PressKeys, Input.WasPressed)
            || MenuSteps.AreUsed
            || Array.Exists(WaysOut, Input.WasPressed)
        )
            _isUsed = true;
    }

    static void LeaveToSteering()
    {
        MenuSteps.LeaveToSteering();
        _pressesCountFrom = Clock.RealTime + SecondsToRest;
    }

    static bool HaveKeysRested()
    {
        if (Clock.RealTime >= _pressesCountFrom)
            return true;
        if (
            IsOverGame
            && Array.Exists(PressKeys, static key => Input.IsDown(key) || Input.WasPressed(key))
        )
            _pressesCountFrom = Clock.RealTime + SecondsToRest;
        return false;
    }

    /// <summary>A key that goes up over another element than it went down on presses neither.</summary>
    static void Press(bool isSeen)
    {
        foreach (var key in PressKeys)
        {
            if (Input.WasPressed(key) && isSeen)
            {
                if (!IsBackdrop(Chosen) && !_isGuess)
                    Choose(Chosen);
                PointerRouter.Tell(_pressed = Chosen, static element => element.OnEnter(true));
            }
            if (!Input.WasReleased(key))
                continue;
            if (_pressed == Chosen)
                PointerRouter.Tell(_pressed, static element => element.OnEnter(false));
            else
                PointerRouter.Tell(_pressed, static element => element.OnPointerCancelled());
            _pressed = null;
        }
    }

    static void Move(Vector2 direction)
    {
        if (Chosen is not { } chosen || IsBackdrop(chosen))
            return;
        Choose(chosen);
        if (chosen.OnArrow(direction))
            return;
        CollectCandidates();
        if (FindNext(chosen, direction) is { } next)
            Choose(next);
        Candidates.Clear();
    }

    /// <summary>Lists are walked to their end before the choice leaves them, the innermost first.</summary>
    static Element? FindNext(Element chosen, Vector2 direction)
    {
        var nearest = FindNearest(chosen, direction);
        for (var at = chosen.ParentElement; at is not null; at = at.ParentElement)
        {
            if (at is ScrollView list && FindNearest(chosen, direction, list) is { } next)
                return next;
            if (nearest?.Object.IsBelow(at.Object) != true && at.OnArrowOut(direction))
                return null;
        }
        return nearest;
    }

    static Element? FindNearest(Element chosen, Vector2 direction, ScrollView? list = null)
    {
        var (nearest, least) = ((Element?)null, float.PositiveInfinity);
        // The last row may hold a single card at the other side.
        var isAlongList = list?.TakesDrag(direction) ?? false;
        foreach (var other in Candidates)
        {
            if (other == chosen || (list is not null && !other.Object.IsBelow(list.Object)))
                continue;
            var cost = Cost(chosen.CanvasArea, other.CanvasArea, direction, isAlongList);
            if (cost < least && (IsBeside(chosen, other, direction) || IsHiddenFrom(chosen, other)))
                cost += LastResortCost;
            if (cost < least)
                (nearest, least) = (other, cost);
        }
        return nearest;
    }

    /// <summary>
    /// The middle of the other lies ahead, but along the way the two stand side by side. What stands inside another is ahead all
    /// the same.
    /// </summary>
    static bool IsBeside(Element chosen, Element other, Vector2 direction)
    {
        var (from, to) = (chosen.CanvasArea, other.CanvasArea);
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

    /// <summary>The other lies behind the edge of a list in which the chosen one does not stand.</summary>
    static bool IsHiddenFrom(Element chosen, Element other) =>
        ScrollView.Around(other) is { } list
        && !chosen.Object.IsBelow(list.Object)
        && !Interface.IsReachable(other);

    /// <summary>
    /// The last place, where it can be chosen still or again. While it cannot, as it may only be on its way onto the screen, an
    /// earlier one, or else the largest button: a view is about that one. What costs something waits for an arrow.
    /// </summary>
    static void FindPlace()
    {
        if (Places is [.., var last] && CanBeChosen(last))
        {
            Choose(last);
            return;
        }
        var place = Places.FindLast(static place => !place.IsCostly && CanBeChosen(place))
            ?? FindLargest(isCostly: false);
        if (place is null && MenuSteps.AreMeant && FindLargest(isCostly: true) is { } costly)
        {
            Choose(costly);
            return;
        }
        Show(place ?? _backdrop);
        _isGuess = true;
    }

    static Element? FindLargest(bool isCostly)
    {
        CollectCandidates();
        Element? largest = null;
        foreach (var candidate in Candidates)
            if (
                (largest is null || SizeOf(candidate) > SizeOf(largest))
                && candidate.IsCostly == isCostly
            )
                largest = candidate;
        Candidates.Clear();
        return largest;

        static float SizeOf(Element element) => element.Size.X * element.Size.Y;
    }

    static void Show(Element? element)
    {
        if (Chosen is null)
            (_frameFrom, _frameTo) = element is null ? default : Corners(element);
        (Chosen, _isGuess) = (element, false);
    }

    /// <summary>How far one has to go for the other; endless where it does not lie in that direction.</summary>
    /// <param name="anywhere">Also when it lies more to the side than ahead.</param>
    static float Cost(Area from, Area to, Vector2 direction, bool anywhere)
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
        _backdrop = null;
        foreach (var layer in Interface.Layers)
            if (Interface.IsVisible(layer))
                Collect(layer.Object);
    }

    static void Collect(SceneObject thing)
    {
        if (thing.Element is { } element && CanBeChosen(element))
        {
            if (IsBackdrop(element))
                _backdrop = element;
            else
                Candidates.Add(element);
        }
        foreach (var child in thing.ChildList)
            if (Interface.IsInSameLayer(child))
                Collect(child);
    }

    /// <summary>A press anywhere on the screen, which counts while there is nothing smaller to choose.</summary>
    static bool IsBackdrop(Element? element) =>
        element is not null
        && element.Size.X >= Camera.Canvas.X
        && element.Size.Y >= Camera.Canvas.Y;

    /// <summary>What only waits behind the edge of a list can be chosen too.</summary>
    static bool CanBeChosen(Element element)
    {
        if (element.IsDestroyed || !element.TakesFocus || !Interface.IsVisible(element))
            return false;
        if (!PointerRouter.IsInteractive(element))
            return false;
        if (Interface.IsReachable(element))
            return true;
        for (
            var list = ScrollView.Around(element);
            list is not null;
            list = ScrollView.Around(list)
        )
            if (Interface.IsReachable(list))
                return true;
        return false;
    }

    static (Vector2 From, Vector2 To) Corners(Element element)
    {
        var area = element.FocusArea.Shrunk(-FrameMargin);
        var beyond = new Vector2((WindowFrame.WindowWidth - Camera.Canvas.X) / 2, 0);
        return (
            Vector2.Max(new(area.X, area.Y), -beyond),
            Vector2.Min(new(area.Right, area.Top), Camera.Canvas + beyond)
        );
    }
}
