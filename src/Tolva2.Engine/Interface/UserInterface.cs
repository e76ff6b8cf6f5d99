namespace Tolva2.Engine;

/// <summary>
/// The user interface, drawn over the game world. It is laid out on canvases of 1080 x 1920 canvas units. The world positions of
/// its scene objects use a larger unit: a canvas is 10 of them high.
/// </summary>
public static class UserInterface
{
    /// <summary>Elements with an alpha up to this value count as invisible.</summary>
    internal const float MaxInvisibleAlpha = 0.004f;

    const float WorldHeight = 10;

    /// <summary>How often layouts are repeated at most, since one layout can change sizes on which another depends.</summary>
    const int MaxLayoutPasses = 8;

    static readonly List<Element> LayerList = [];
    static readonly Painter Painter = new();
    static bool _isSettling;

    /// <summary>Matrix that converts world positions of the interface's scene objects to canvas coordinates.</summary>
    public static Matrix3x2 WorldToCanvasMatrix { get; } =
        Matrix3x2.CreateScale(CanvasUnitsPerWorldUnit)
        * Matrix3x2.CreateTranslation(Camera.CanvasSize / 2);

    /// <summary>The same conversion as <see cref="WorldToCanvasMatrix"/> in 3D, for meshes. It scales their depth too.</summary>
    internal static Matrix4x4 WorldToCanvasMatrix3D { get; } =
        Matrix4x4.CreateScale(CanvasUnitsPerWorldUnit)
        * Matrix4x4.CreateTranslation(Camera.CanvasSize.X / 2, Camera.CanvasSize.Y / 2, 0);

    /// <summary>How many canvas units equal one world unit of the interface's scene objects.</summary>
    internal static float CanvasUnitsPerWorldUnit => Camera.CanvasSize.Y / WorldHeight;

    /// <summary>Whether something has changed that layouts depend on. <see cref="UpdateLayout"/> then runs all layouts again.</summary>
    internal static bool NeedsLayout { get; set; }

    /// <summary>All canvases and other elements with an <see cref="Element.Order"/>, sorted from back to front.</summary>
    internal static IReadOnlyList<Element> Layers => LayerList;

    /// <summary>Creates a canvas, the root of a tree of elements. It covers older canvases of the same order.</summary>
    public static Element AddCanvas(string name, SceneObject? parent = null, int order = 0)
    {
        var canvas = new Element(name);
        canvas.Object.LocalScale = new(1 / CanvasUnitsPerWorldUnit);
        canvas.SetSize(Camera.CanvasSize);
        canvas.Order = order;
        canvas.Object.SetParent(parent, keepWorldPlacement: false);
        return canvas;
    }

    /// <summary>Converts canvas coordinates to world coordinates, in which scene objects of the interface are placed.</summary>
    public static Vector3 CanvasToWorld(Vector2 canvasPosition) =>
        ((canvasPosition - Camera.CanvasSize / 2) / CanvasUnitsPerWorldUnit).WithZ(0);

    /// <summary>Updates all outdated layouts now, instead of at the end of the frame.</summary>
    public static void UpdateLayout()
    {
        if (_isSettling)
            return;
        _isSettling = true;
        for (var i = 0; NeedsLayout && i < MaxLayoutPasses; i++)
        {
            NeedsLayout = false;
            foreach (var layer in LayerList)
                if (layer.Object.IsActiveInHierarchy && layer.ParentElement is null)
                    LayOutTree(layer.Object);
        }
        _isSettling = false;
    }

    /// <summary>Returns the topmost visible element with this name, or null. Elements that can be clicked come first.</summary>
    public static Element? Find(string name)
    {
        Element? covered = null;
        for (var i = LayerList.Count - 1; i >= 0; i--)
            if (
                IsVisible(LayerList[i])
                && FindInTree(LayerList[i].Object, name, ref covered) is { } found
            )
                return found;
        return covered;
    }

    /// <summary>Whether a click on the element's centre would hit the element itself, a parent or a child.</summary>
    public static bool IsReachableByPointer(Element element)
    {
        var taker = PointerRouter.HitTest(element.CanvasCentre);
        return taker is not null
            && (
                taker == element
                || element.Object.IsDescendantOf(taker.Object)
                || taker.Object.IsDescendantOf(element.Object)
            );
    }

    internal static void Update()
    {
        LayerList.RemoveAll(static layer => layer.IsDestroyed);
        UpdateLayout();
    }

    internal static void Draw(DrawList list)
    {
        foreach (var layer in LayerList)
            Painter.PaintLayer(layer, list);
        FocusFrame.Draw(Painter, list);
    }

    /// <summary>Updates the position of an element in <see cref="Layers"/> after its order was set or removed.</summary>
    internal static void UpdateLayerPosition(Element layer)
    {
        LayerList.Remove(layer);
        if (layer.Order is not { } order)
            return;
        var place = LayerList.FindIndex(other => other.Order > order);
        LayerList.Insert(place < 0 ? LayerList.Count : place, layer);
    }

    /// <summary>Whether a child is active and has no drawing order of its own, so that it is drawn with its parent.</summary>
    internal static bool IsDrawnWithParent(SceneObject child) =>
        child.IsActive && child.Element?.Order is null;

    /// <summary>Whether the element and all its parents are active and not fully transparent.</summary>
    internal static bool IsVisible(Element element)
    {
        if (!element.Object.IsActiveInHierarchy)
            return false;
        for (var at = element; at is not null; at = at.ParentElement)
            if (at.Alpha <= MaxInvisibleAlpha)
                return false;
        return true;
    }

    internal static void Reset()
    {
        LayerList.Clear();
        NeedsLayout = false;
        PointerRouter.Reset();
        ButtonHighlighter.Reset();
        MenuFocus.Reset();
        Button.Reset();
        TextField.Reset();
        Localization.Reset();
    }

    /// <summary>Runs the layouts of an object and its children. The children come first: parents adapt to their sizes.</summary>
    static void LayOutTree(SceneObject sceneObject)
    {
        for (var i = 0; i < sceneObject.ChildCount; i++)
            if (sceneObject.ChildList[i].IsActive)
                LayOutTree(sceneObject.ChildList[i]);
        if (sceneObject.Element is not { Enabled: true } element)
            return;
        try
        {
            element.OnLayout();
        }
        catch (Exception e)
        {
            Log.Error($"The layout of {element} failed, so it is disabled", e);
            element.Enabled = false;
        }
    }

    static Element? FindInTree(SceneObject sceneObject, string name, ref Element? covered)
    {
        var element = sceneObject.Element;
        if (element is { Alpha: <= MaxInvisibleAlpha })
            return null;
        for (var i = sceneObject.ChildCount - 1; i >= 0; i--)
            if (
                IsDrawnWithParent(sceneObject.ChildList[i])
                && FindInTree(sceneObject.ChildList[i], name, ref covered) is { } found
            )
                return found;
        if (element is null || sceneObject.Name != name)
            return null;
        if (IsReachableByPointer(element))
            return element;
        covered ??= element;
        return null;
    }
}
