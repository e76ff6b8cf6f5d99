using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Lets arrows and pad choose among the buttons that the pointer could reach, and Enter and A press the chosen one. It is out
/// of sight until somebody uses it, and again when the pointer is used.
/// </summary>
public static class MenuFocus
{
    /// <summary>How much more a step to the side counts than one ahead.</summary>
    const float SidewaysCost = 3;

    const float StickPushed = 0.6f;
    const float StickReleased = 0.3f;
    const float FrameMargin = 12;
    const float GlidePerSecond = 25;

    static readonly (Key Key, Vector2 Direction)[] Arrows =
    [
        (Key.Left, -Vector2.UnitX),
        (Key.Right, Vector2.UnitX),
        (Key.Down, -Vector2.UnitY),
        (Key.Up, Vector2.UnitY),
    ];

    static readonly Key[] PressKeys = [Key.Enter, Key.PadA];

    static readonly List<Element> Candidates = [];
    static Element? _pressed;
    static Vector2 _frameFrom;
    static Vector2 _frameTo;
    static bool _isStickPushed;

    /// <summary>Off while arrows and pad steer a character.</summary>
    public static bool IsOn { get; set; } = true;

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
        if (Chosen is null)
            (_frameFrom, _frameTo) = element is null ? default : Corners(element);
        Chosen = element;
        if (element is not null)
            ScrollView.Around(element)?.Show(element);
    }

    internal static void Run()
    {
        if (!IsOn || TextField.Written is not null || Input.WasPointerPressed)
            Choose(null);
        if (!IsOn || TextField.Written is not null)
            return;
        if (Chosen is not null && !CanBeChosen(Chosen))
            Choose(null);
        Press();
        if (Direction() is var direction && direction != Vector2.Zero)
            Move(direction);
    }

    internal static void Draw(Painter painter, DrawList list)
    {
        if (Chosen is null || !Interface.IsVisible(Chosen))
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
        (Chosen, _pressed, IsOn, _isStickPushed) = (null, null, true, false);
        Candidates.Clear();
    }

    /// <summary>A key that goes up over another element than it went down on presses neither.</summary>
    static void Press()
    {
        foreach (var key in PressKeys)
        {
            if (Input.WasPressed(key) && Chosen is null)
                ChooseFirst();
            else if (Input.WasPressed(key))
                PointerRouter.Tell(_pressed = Chosen, static element => element.OnEnter(true));
            if (!Input.WasReleased(key))
                continue;
            if (_pressed == Chosen)
                PointerRouter.Tell(_pressed, static element => element.OnEnter(false));
            else
                PointerRouter.Tell(_pressed, static element => element.OnPointerCancelled());
            _pressed = null;
        }
    }

    static Vector2 Direction()
    {
        foreach (var (key, direction) in Arrows)
            if (Input.WasPressed(key))
                return direction;
        // A held pointer can be a stick too, but not one for menus.
        var stick = Input.IsPointerDown ? Vector2.Zero : Input.Stick;
        var wasPushed = _isStickPushed;
        _isStickPushed = stick.Length() > (wasPushed ? StickReleased : StickPushed);
        if (wasPushed || !_isStickPushed)
            return Vector2.Zero;
        return MathF.Abs(stick.X) > MathF.Abs(stick.Y)
            ? new(MathF.Sign(stick.X), 0)
            : new(0, MathF.Sign(stick.Y));
    }

    static void Move(Vector2 direction)
    {
        if (Chosen is not { } chosen)
        {
            ChooseFirst();
            return;
        }
        if (chosen.OnArrow(direction))
            return;
        CollectCandidates();
        var (nearest, least) = ((Element?)null, float.PositiveInfinity);
        foreach (var other in Candidates)
            if (other != chosen && Cost(chosen.CanvasArea, other.CanvasArea, direction) is var cost)
                if (cost < least)
                    (nearest, least) = (other, cost);
        if (nearest is not null)
            Choose(nearest);
    }

    /// <summary>The largest button is the one that a view is about.</summary>
    static void ChooseFirst()
    {
        CollectCandidates();
        Element? first = null;
        foreach (var candidate in Candidates)
            if (first is null || candidate.Size.X * candidate.Size.Y > first.Size.X * first.Size.Y)
                first = candidate;
        Choose(first);
    }

    /// <summary>How far one has to go for the other; endless where it does not lie in that direction.</summary>
    static float Cost(Area from, Area to, Vector2 direction)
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
        return gap > ahead ? float.PositiveInfinity : ahead + gap * SidewaysCost + across * 0.1f;
    }

    static void CollectCandidates()
    {
        Candidates.Clear();
        foreach (var layer in Interface.Layers)
            if (Interface.IsVisible(layer))
                Collect(layer.Object);
    }

    static void Collect(SceneObject thing)
    {
        if (thing.Element is { TakesFocus: true } element && CanBeChosen(element))
            Candidates.Add(element);
        foreach (var child in thing.ChildList)
            if (Interface.IsInSameLayer(child))
                Collect(child);
    }

    /// <summary>What only waits behind the edge of a list can be chosen too.</summary>
    static bool CanBeChosen(Element element)
    {
        if (element.IsDestroyed || !Interface.IsVisible(element))
            return false;
        if (!PointerRouter.IsInteractive(element))
            return false;
        if (Interface.IsReachable(element))
            return true;
        return ScrollView.Around(element) is { } list && Interface.IsReachable(list);
    }

    static (Vector2 From, Vector2 To) Corners(Element element)
    {
        var area = element.CanvasArea.Shrunk(-FrameMargin);
        return (new(area.X, area.Y), new(area.Right, area.Top));
    }
}
