using System.Diagnostics;
using Raylib_cs;
using Tolva2.Stage;
using Tolva2.Ui;

namespace Tolva2.Bench;

/// <summary>A frame of each gallery, beside a bare loop that sends the same triangles to the same window.</summary>
static class DrawingCases
{
    const double Frame = 1.0 / 60;

    static readonly List<Batch> Batches = [];

    /// <summary>Triangles that share a texture, ready for the window.</summary>
    readonly record struct Batch(uint Texture, Corner[] Corners);

    readonly record struct Corner(Vector2 Place, Vector2 Texture, uint Rgba);

    /// <summary>What is drawn; matches answer where they are saved.</summary>
    static readonly (string Name, Func<string?> Build)[] Cases =
    [
        ("the gallery of the world", Scene(WorldGallery.Build)),
        ("the gallery of the kit", Scene(KitGallery.Build)),
        ("the map with all countries", Scene(MapGallery.OpenWorld)),
        ("the globe", Scene(GlobeGallery.OpenFar)),
        ($"{ScrollingCards.Count} cards that scroll", Scene(ScrollingCards.Build)),
        ("the collection of characters", OpenCollection),
        ("a match with six bots", static () => MatchCases.Begin()),
        ("fifty in the lava", static () => EventMatchCases.Begin(GameMode.BattleRoyale)),
    ];

    public static void All()
    {
        var wanted = Array.FindAll(Cases, drawn => Bench.Wants(drawn.Name));
        if (wanted is [])
            return;
        GameLoop.Reset();
        MainThread.UseCurrentThread();
        try
        {
            VirtualScreen.OpenWindow((720, 1280));
        }
        catch (StageException e)
        {
            Bench.Note(e.Message);
            return;
        }
        var start = Stopwatch.GetTimestamp();
        GameWindow.Close();
        VirtualScreen.OpenWindow((720, 1280));
        GameWindow.RunFrame(Frame);
        Bench.Note($"the window opens in {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");
        foreach (var (name, build) in wanted)
        {
            var save = build();
            Measure(name);
            if (save is null)
                GameLoop.Shutdown();
            else
                MatchCases.End(save);
            GameLoop.Reset();
        }
        GameWindow.Close();
    }

    static string OpenCollection()
    {
        var save = MatchCases.BeginAtHome();
        ScreenCases.OpenCollection(ServiceController.Get<UIController>());
        return save;
    }

    static Func<string?> Scene(Action build) =>
        () =>
        {
            build();
            return null;
        };

    static void Measure(string name)
    {
        for (var i = 0; i < 90; i++)
            GameWindow.RunFrame(Frame);
        Collect();
        Bench.Case($"{name}, 720x1280", () => GameWindow.RunFrame(Frame), DrawBarely, rounds: 4);
        var (calls, triangles) = Renderer.LastFrameStats;
        Bench.Note(
            $"{calls} draw calls and {triangles} triangles, the bare loop {Batches.Count} and {Batches.Sum(batch => batch.Corners.Length) / 3}"
        );
    }

    static void Collect()
    {
        Batches.Clear();
        var list = new DrawList();
        foreach (var camera in Camera.All.Where(camera => camera.Target is null))
        {
            Renderer.CollectTriangles(camera, list);
            Collect(list, camera.ViewProjection);
        }
        list.Clear();
        UserInterface.Draw(list);
        Collect(list, Renderer.CanvasProjection);
    }

    static void Collect(DrawList list, Matrix4x4 projection)
    {
        foreach (var run in list.Batches)
        {
            var corners = new Corner[run.IndexCount];
            for (var i = 0; i < corners.Length; i++)
                corners[i] =
                    run.MeshInstanceNumber > 0
                        ? CornerOf(list.Bodies[run.MeshInstanceNumber - 1], i, projection)
                        : CornerOf(list.Vertices[list.Indices[run.FirstIndex + i]], projection);
            Batches.Add(new(GpuTextures.UploadAndGetId(run.Texture), corners));
        }
    }

    static Corner CornerOf(in DrawVertex vertex, in Matrix4x4 projection) =>
        new(ToWindow(vertex.Position, projection), vertex.Uv, vertex.Rgba);

    static Corner CornerOf(in DrawList.MeshInstance body, int i, in Matrix4x4 projection) =>
        new(
            ToWindow(
                Vector3.Transform(body.Mesh.Vertices[body.Mesh.Triangles[i]], body.ToWorldMatrix),
                projection
            ),
            default,
            body.Tint.ToRgba()
        );

    static Vector2 ToWindow(Vector3 place, in Matrix4x4 projection)
    {
        var seen = Vector4.Transform(new Vector4(place, 1), projection);
        return new Vector2(1 + seen.X / seen.W, 1 - seen.Y / seen.W)
            * new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight())
            / 2;
    }

    static void DrawBarely()
    {
        const int triangles = 4;
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.White);
        Rlgl.DisableBackfaceCulling();
        foreach (var batch in Batches)
        {
            Rlgl.SetTexture(batch.Texture);
            Rlgl.Begin(triangles);
            foreach (ref readonly var corner in batch.Corners.AsSpan())
            {
                var rgba = corner.Rgba;
                Rlgl.Color4ub(
                    (byte)(rgba >> 24),
                    (byte)(rgba >> 16),
                    (byte)(rgba >> 8),
                    (byte)rgba
                );
                Rlgl.TexCoord2f(corner.Texture.X, corner.Texture.Y);
                Rlgl.Vertex2f(corner.Place.X, corner.Place.Y);
            }
            Rlgl.End();
        }
        Rlgl.SetTexture(0);
        Raylib.EndDrawing();
    }
}
