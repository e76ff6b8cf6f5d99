using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Draws what the cameras see, and then the interface. Without a window it does nothing.</summary>
public static class Renderer
{
    static readonly List<Visual> Seen = [];
    static readonly DrawList World = new();
    static readonly DrawList Screen = new();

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
        DrawScreen();
        Effort = GraphicsCard.EndFrame();
        GameWindow.TakeShots();
    }

    static void Draw(Camera camera)
    {
        Seen.Clear();
        foreach (var visual in Visual.All)
            if ((camera.Layers >> visual.Object.Layer & 1) != 0 && IsInView(camera, visual))
                Seen.Add(visual);
        Seen.Sort(Visual.DrawingOrder);
        World.Clear();
        foreach (var visual in Seen)
            try
            {
                visual.Draw(World);
            }
            catch (Exception e)
            {
                Log.Error($"Drawing {visual} failed", e);
                visual.Enabled = false;
            }
        GraphicsCard.Draw(World, camera.Projection, camera);
    }

    static bool IsInView(Camera camera, Visual visual) =>
        camera.FieldOfView is not null || camera.IsInView(visual.Bounds);

    static void DrawScreen()
    {
        Screen.Clear();
        Interface.Draw(Screen);
        var (width, height) = (Camera.Canvas.X, Camera.Canvas.Y);
        GraphicsCard.Draw(
            Screen,
            Matrix4x4.CreateOrthographicOffCenter(0, width, 0, height, -1, 1),
            camera: null
        );
    }
}
