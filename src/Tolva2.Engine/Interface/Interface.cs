using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Everything that lies over the world. Each canvas has 1080 x 1920 units and is 10 units high in a world of its own, so that
/// things slide and fly through it like others.
/// </summary>
public static class Interface
{
    /// <summary>Fainter things count as not being there.</summary>
    internal const float LeastVisible = 0.004f;

    const float WorldHeight = 10;

    /// <summary>A layout may change sizes on which another one depends, but hardly ever more often than this.</summary>
    const int MostLayoutRounds = 8;

    static readonly List<Element> LayerList = [];
    static readonly Painter Painter = new();
    static bool _isSettling;

    /// <summary>From the world in which the interface hangs to the canvas.</summary>
    public static Matrix3x2 FromWorld { get; } =
        Matrix3x2.CreateScale(CanvasPerUnit) * Matrix3x2.CreateTranslation(Camera.Canvas / 2);

    /// <summary>The same for bodies, as deep on the canvas as they are wide.</summary>
    internal static Matrix4x4 FromWorldInDepth { get; } =
        Matrix4x4.CreateScale(CanvasPerUnit)
        * Matrix4x4.CreateTranslation(Camera.Canvas.X / 2, Camera.Canvas.Y / 2, 0);

    /// <summary>Units of the canvas for one of that world.</summary>
    internal static float CanvasPerUnit => Camera.Canvas.Y / WorldHeight;

    /// <summary>Something changed its size or place, so that layouts look again.</summary>
    internal static bool NeedsLayout { get; set; }

    /// <summary>The canvases and all else that has an order, the lowest first.</summary>
    internal static IReadOnlyList<Element> Layers => LayerList;

    /// <summary>Makes a canvas; it lies over those of the same order that were made before it.</summary>
    public static Element AddCanvas(string name, SceneObject? parent = null, int order = 0)
    {
        var canvas = Element.New<Element>(name, parent);
        canvas.Object.LocalScale = new(1 / CanvasPerUnit);
        canvas.SetSize(Camera.Canvas);
        canvas.Order = order;
        return canvas;
    }

    /// <summary>Where a place of the canvas lies in the world of the interface, for things that fly there.</summary>
    public static Vector3 ToWorld(Vector2 canvasPlace) =>
        ((canvasPlace - Camera.Canvas / 2) / CanvasPerUnit).WithZ(0);

    /// <summary>Puts everything where it belongs, now instead of at the end of the frame.</summary>
    public static void Settle()
    {
        if (_isSettling)
            return;
        _isSettling = true;
        for (var i = 0; NeedsLayout && i < MostLayoutRounds; i++)
        {
            NeedsLayout = false;
            foreach (var layer in LayerList)
                if (layer.Object.IsActiveInHierarchy && layer.ParentElement is null)
                    Arrange(layer.Object);
        }
        _isSettling = false;
    }

    /// <summary>
    /// The topmost visible element of this name, and rather one that the pointer reaches than one that something covers.
    /// </summary>
    public static Element? Find(string name)
    {
        Element? covered = null;
        for (var i = LayerList.Count - 1; i >= 0; i--)
            if (
                IsVisible(LayerList[i])
                && FindIn(LayerList[i].Object, name, ref covered) is { } found
            )
                return found;
        return covered;
    }

    /// <summary>Whether a press in the middle of the element would come to it, or to something that it is part of.</summary>
    public static bool IsReachable(Element element)
    {
        var taker = PointerRouter.TopmostAt(element.CanvasCentre);
        return taker is not null
            && (
                taker == element
                || element.Object.IsBelow(taker.Object)
                || taker.Object.IsBelow(element.Object)
            );
    }

    internal static void Run()
    {
        LayerList.RemoveAll(static layer => layer.IsDestroyed);
        Settle();
    }

    internal static void Draw(DrawList list)
    {
        foreach (var layer in LayerList)
            Painter.Paint(layer, list);
        MenuFocus.Draw(Painter, list);
    }

    /// <summary>Puts a layer behind all of the same order, or removes what is no layer any more.</summary>
    internal static void Sort(Element layer)
    {
        LayerList.Remove(layer);
        if (layer.Order is not { } order)
            return;
        var place = LayerList.FindIndex(other => other.Order > order);
        LayerList.Insert(place < 0 ? LayerList.Count : place, layer);
    }

    /// <summary>Whether a child is to be seen, and seen together with its parent.</summary>
    internal static bool IsInSameLayer(SceneObject child) =>
        child.IsActive && child.Element?.Order is null;

    /// <summary>Whether the element and all around it can be seen.</summary>
    internal static bool IsVisible(Element element)
    {
        if (!element.Object.IsActiveInHierarchy)
            return false;
        for (var at = element; at is not null; at = at.ParentElement)
            if (at.Alpha <= LeastVisible)
                return false;
        return true;
    }

    internal static void Reset()
    {
        LayerList.Clear();
        NeedsLayout = false;
        PointerRouter.Reset();
        ButtonLight.Reset();
        MenuFocus.Reset();
        Button.Reset();
        TextField.Reset();
        Texts.Reset();
    }

    /// <summary>The inner ones first, since the outer ones follow their sizes.</summary>
    static void Arrange(SceneObject thing)
    {
        for (var i = 0; i < thing.ChildCount; i++)
            if (thing.ChildList[i].IsActive)
                Arrange(thing.ChildList[i]);
        if (thing.Element is not { Enabled: true } element)
            return;
        try
        {
            element.Arrange();
        }
        catch (Exception e)
        {
            Log.Error($"The layout of {element} failed", e);
            element.Enabled = false;
        }
    }

    static Element? FindIn(SceneObject thing, string name, ref Element? covered)
    {
        var element = thing.Element;
        if (element is { Alpha: <= LeastVisible })
            return null;
        for (var i = thing.ChildCount - 1; i >= 0; i--)
            if (
                IsInSameLayer(thing.ChildList[i])
                && FindIn(thing.ChildList[i], name, ref covered) is { } found
            )
                return found;
        if (element is null || thing.Name != name)
            return null;
        if (IsReachable(element))
            return element;
        covered ??= element;
        return null;
    }
}
