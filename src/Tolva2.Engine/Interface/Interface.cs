using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Everything that lies over the world. Each root is a canvas of 1080 x 1920 units that is 10 units high in the world, so that
/// things can fly between both.
/// </summary>
public static class Interface
{
    const float WorldHeight = 10;

    internal static float CanvasPerUnit => Camera.Canvas.Y / WorldHeight;

    static readonly List<Element> RootList = [];
    static readonly Painter Painter = new();

    /// <summary>From the world in which the interface hangs to the canvas.</summary>
    public static Matrix3x2 FromWorld { get; } =
        Matrix3x2.CreateScale(CanvasPerUnit) * Matrix3x2.CreateTranslation(Camera.Canvas / 2);

    /// <summary>The same for bodies, as deep on the canvas as they are wide.</summary>
    internal static Matrix4x4 FromWorldInDepth { get; } =
        Matrix4x4.CreateScale(CanvasPerUnit)
        * Matrix4x4.CreateTranslation(Camera.Canvas.X / 2, Camera.Canvas.Y / 2, 0);

    /// <summary>Something changed its size or place, so that layouts look again.</summary>
    internal static bool NeedsLayout { get; set; }

    /// <summary>The canvases, the lowest first.</summary>
    public static IReadOnlyList<Element> Roots => RootList;

    /// <summary>Makes a canvas; it lies over all that were made before it.</summary>
    public static Element AddCanvas(string name, SceneObject? parent = null)
    {
        var canvas = Element.New<Element>(name, parent);
        canvas.Object.LocalScale = new(WorldHeight / Camera.Canvas.Y);
        canvas.SetSize(Camera.Canvas);
        RootList.Add(canvas);
        return canvas;
    }

    /// <summary>Puts everything where it belongs, now instead of at the end of the frame.</summary>
    public static void Settle()
    {
        // A layout may change sizes on which another one depends.
        for (var i = 0; NeedsLayout && i < 8; i++)
        {
            NeedsLayout = false;
            foreach (var root in RootList)
                Arrange(root.Object);
        }
    }

    /// <summary>The topmost element of this name that can be seen.</summary>
    public static Element? Find(string name)
    {
        for (var i = RootList.Count - 1; i >= 0; i--)
            if (FindIn(RootList[i].Object, name) is { } found)
                return found;
        return null;
    }

    internal static void Run()
    {
        RootList.RemoveAll(static root => root.IsDestroyed);
        Settle();
    }

    internal static void Draw(DrawList list)
    {
        Painter.Begin(list);
        foreach (var root in RootList)
            Painter.Paint(root.Object);
    }

    internal static void Reset()
    {
        RootList.Clear();
        NeedsLayout = false;
        PointerRouter.Reset();
    }

    /// <summary>The inner ones first, since the outer ones follow their sizes.</summary>
    static void Arrange(SceneObject thing)
    {
        if (!thing.IsActiveInHierarchy)
            return;
        for (var i = 0; i < thing.ChildCount; i++)
            Arrange(thing.Children[i]);
        thing.Get<Element>()?.Arrange();
    }

    static Element? FindIn(SceneObject thing, string name)
    {
        if (!thing.IsActiveInHierarchy || thing.Get<Element>() is { Alpha: <= 0.01f })
            return null;
        for (var i = thing.ChildCount - 1; i >= 0; i--)
            if (FindIn(thing.Children[i], name) is { } found)
                return found;
        return thing.Name == name ? thing.Get<Element>() : null;
    }
}
