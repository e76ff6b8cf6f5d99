using System.Numerics;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>Draws what the cameras see, and then the interface. Without a window it does nothing.</summary>
public static class Renderer
{
    /// <summary>Bodies in the interface may be so deep, in units of the canvas.</summary>
    const float CanvasDepth = 4000;

    static readonly List<Visual> Seen = [];
    static readonly DrawList List = new();

    /// <summary>Draw calls and triangles of the last frame.</summary>
    public static (int Calls, int Triangles) Effort { get; private set; }

    internal static void Draw()
    {
        if (!GraphicsCard.IsReady)
            return;
        GameWindow.BeginDrawing();
        GraphicsCard.BeginFrame();
        foreach (var camera in Camera.All)
            if (camera.Target is not null)
                Draw(camera);
        foreach (var camera in Camera.All)
            if (camera.Target is null)
                Draw(camera);
        DrawInterface();
        Effort = GraphicsCard.EndFrame();
        GameWindow.TakeShots();
    }

    static void Draw(Camera camera)
    {
        FindSeen(camera);
        var seen = CollectionsMarshal.AsSpan(Seen);
        for (var i = 0; i < seen.Length; i++)
            if (seen[i] is ShadowLayer layer)
                layer.Prepare(camera, seen[(i + 1)..]);
        List.Clear();
        foreach (var visual in seen)
            Draw(visual, List, camera.CanvasPerUnit(visual.Depth));
        var view = new View(camera.Projection)
        {
            Bend = camera.Bend,
            Target = camera.Target,
            Background = camera.Background,
        };
        GraphicsCard.Draw(List, view);
    }

    static void FindSeen(Camera camera)
    {
        Seen.Clear();
        foreach (var visual in Visual.All)
        {
            if (visual.IsOnCanvas || (camera.Layers >> visual.Object.Layer & 1) == 0)
                continue;
            visual.Depth = visual.Position.Z;
            if (camera.IsInView(visual.Bounds, visual.Depth))
                Seen.Add(visual);
        }
        Seen.Sort(Visual.DrawingOrder);
    }

    internal static void Draw(Visual visual, DrawList list, float canvasPerUnit)
    {
        list.CanvasPerUnit = canvasPerUnit;
        list.Begin(visual);
        try
        {
            visual.Draw(list);
        }
        catch (Exception e)
        {
            Log.Error($"Drawing {visual} failed", e);
            visual.Enabled = false;
        }
    }

    static void DrawInterface()
    {
        List.Clear();
        Interface.Draw(List);
        var (width, height) = (Camera.Canvas.X, Camera.Canvas.Y);
        var projection = Matrix4x4.CreateOrthographicOffCenterLeftHanded(
            0,
            width,
            0,
            height,
            -CanvasDepth,
            CanvasDepth
        );
        GraphicsCard.Draw(List, new View(projection));
    }
}
