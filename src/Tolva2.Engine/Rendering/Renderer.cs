using System.Numerics;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Draws what the cameras see, and then the interface. Without a window it does nothing.</summary>
public static class Renderer
{
    /// <summary>Bodies in the interface may be so deep, in units of the canvas.</summary>
    const float CanvasDepth = 4000;

    internal static readonly Matrix4x4 CanvasProjection =
        Matrix4x4.CreateOrthographicOffCenterLeftHanded(
            0,
            Camera.Canvas.X,
            0,
            Camera.Canvas.Y,
            -CanvasDepth,
            CanvasDepth
        );

    static readonly List<Visual> Seen = [];
    static readonly DrawList List = new();

    /// <summary>Draw calls and triangles of the last frame.</summary>
    public static (int Calls, int Triangles) Effort { get; private set; }

    internal static void Draw()
    {
        if (!GraphicsCard.IsReady || !GameWindow.WantsPicture)
            return;
        Raylib.BeginDrawing();
        GraphicsCard.BeginFrame();
        // What is drawn beside the window comes first, since the card is slow to leave a picture and come back to it.
        foreach (var camera in Camera.All)
            if (camera.Target is not null)
                Draw(camera);
        GraphicsCard.ClearWindow(GameWindow.Surround.Top, GameWindow.Surround.Foot);
        foreach (var camera in Camera.All)
            if (camera.Target is null)
                Draw(camera);
        DrawInterface();
        Effort = GraphicsCard.EndFrame();
        GameWindow.TakeShots();
    }

    static void Draw(Camera camera)
    {
        Collect(camera, List);
        var isInWindow = camera.Target is null;
        var view = new View(isInWindow ? InWindow(camera.Projection) : camera.Projection)
        {
            FillsWindow = isInWindow,
            Globe = camera.Globe,
            Target = camera.Target,
            Background = camera.Background,
        };
        GraphicsCard.Draw(List, view);
    }

    /// <summary>What led to the edges of the canvas leads to those of the window.</summary>
    static Matrix4x4 InWindow(in Matrix4x4 projection)
    {
        var canvas = GraphicsCard.CanvasInWindow;
        return projection
            * Matrix4x4.CreateScale(canvas.Width / 2, canvas.Height / 2, 1)
            * Matrix4x4.CreateTranslation(canvas.Centre.WithZ(0));
    }

    /// <summary>Everything that the camera sees, as triangles in their order.</summary>
    internal static void Collect(Camera camera, DrawList list)
    {
        FindSeen(camera, camera.Room);
        list.Clear();
        foreach (var visual in Seen)
            Draw(list, visual, camera.CanvasUnitsPerWorldUnit(visual.Depth));
    }

    static void FindSeen(Camera camera, Vector2 room)
    {
        Seen.Clear();
        foreach (var visual in Visual.All)
        {
            if ((camera.Layers >> visual.Object.Layer & 1) == 0)
                continue;
            visual.Depth = visual.Position.Z;
            if (camera.IsInView(visual.Bounds, visual.Depth, room))
                Seen.Add(visual);
        }
        Seen.Sort(Visual.DrawingOrder);
    }

    internal static void Draw(DrawList list, Visual visual, float canvasPerUnit)
    {
        list.CanvasUnitsPerWorldUnit = canvasPerUnit;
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
        UserInterface.Draw(List);
        GraphicsCard.Draw(
            List,
            new View(InWindow(CanvasProjection))
            {
                HasLayers = true,
                FillsWindow = true,
                ClipsToCanvas = true,
            }
        );
    }
}
