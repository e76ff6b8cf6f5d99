using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Draws the view of each camera, and then the interface. Does nothing if there is no window.</summary>
public static class Renderer
{
    /// <summary>How far 3D meshes in the interface can reach to the front and to the back, in canvas units.</summary>
    const float CanvasDepth = 4000;

    internal static readonly Matrix4x4 CanvasProjection =
        Matrix4x4.CreateOrthographicOffCenterLeftHanded(
            0,
            Camera.CanvasSize.X,
            0,
            Camera.CanvasSize.Y,
            -CanvasDepth,
            CanvasDepth
        );

    static readonly List<Visual> VisualsInView = [];
    static readonly DrawList List = new();

    /// <summary>Draw calls and triangles of the last frame.</summary>
    public static (int Calls, int Triangles) LastFrameStats { get; private set; }

    internal static void Draw()
    {
        if (!GraphicsDevice.IsReady || !GameWindow.NeedsDrawing)
            return;
        Raylib.BeginDrawing();
        GraphicsDevice.BeginFrame();
        // Render targets come first, because switching back and forth between them and the window is slow.
        foreach (var camera in Camera.All)
            if (camera.Target is not null)
                Draw(camera);
        GraphicsDevice.ClearWindow(
            GameWindow.LetterboxColours.Top,
            GameWindow.LetterboxColours.Bottom
        );
        foreach (var camera in Camera.All)
            if (camera.Target is null)
                Draw(camera);
        DrawInterface();
        LastFrameStats = GraphicsDevice.EndFrame();
        GameWindow.SaveRequestedScreenshots();
    }

    internal static void Draw(Camera camera)
    {
        CollectTriangles(camera, List);
        var isInWindow = camera.Target is null;
        var view = new View(
            isInWindow ? FitProjectionToWindow(camera.ViewProjection) : camera.ViewProjection
        )
        {
            FillsWindow = isInWindow,
            Globe = camera.Globe,
            Target = camera.Target,
            Background = camera.Background,
        };
        GraphicsDevice.Draw(List, view);
    }

    /// <summary>Adapts a projection that was made for the canvas, so that it draws into the whole window.</summary>
    static Matrix4x4 FitProjectionToWindow(in Matrix4x4 projection)
    {
        var canvas = GraphicsDevice.CanvasInClipSpace;
        return projection
            * Matrix4x4.CreateScale(canvas.Width / 2, canvas.Height / 2, 1)
            * Matrix4x4.CreateTranslation(canvas.Centre.WithZ(0));
    }

    /// <summary>Fills the list with the triangles of all visuals that the camera sees, in drawing order.</summary>
    internal static void CollectTriangles(Camera camera, DrawList list)
    {
        FindVisualsInView(camera, camera.ViewSizeRelativeToCanvas);
        list.Clear();
        list.SetCamera(camera);
        foreach (var visual in VisualsInView)
            Draw(list, visual, camera.CanvasUnitsPerWorldUnit(visual.Depth));
    }

    static void FindVisualsInView(Camera camera, Vector2 relativeViewSize)
    {
        VisualsInView.Clear();
        foreach (var visual in Visual.All)
        {
            if ((camera.VisibleLayerMask >> visual.Object.Layer & 1) == 0)
                continue;
            visual.Depth = visual.Position.Z;
            if (camera.IsInView(visual.Bounds, visual.Depth, relativeViewSize))
                VisualsInView.Add(visual);
        }
        VisualsInView.Sort(Visual.DrawingOrder);
    }

    internal static void Draw(DrawList list, Visual visual, float canvasUnitsPerWorldUnit)
    {
        list.CanvasUnitsPerWorldUnit = canvasUnitsPerWorldUnit;
        list.BeginVisual(visual);
        try
        {
            visual.Draw(list);
        }
        catch (Exception e)
        {
            Log.Error($"Drawing {visual} failed, so it is disabled", e);
            visual.Enabled = false;
        }
    }

    static void DrawInterface()
    {
        List.Clear();
        UserInterface.Draw(List);
        GraphicsDevice.Draw(
            List,
            new View(FitProjectionToWindow(CanvasProjection))
            {
                ClearsDepthBetweenLayers = true,
                FillsWindow = true,
                ClipsToCanvas = true,
            }
        );
    }
}
