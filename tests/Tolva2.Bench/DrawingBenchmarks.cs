using System.Diagnostics;
using Raylib_cs;
using Tolva2.Stage;
using Tolva2.Ui;

namespace Tolva2.Bench;

/// <summary>
/// Measures frames of galleries, screens and matches in a window. The baseline draws the same triangles without the game's
/// renderer.
/// </summary>
static class DrawingBenchmarks
{
    const double FrameSeconds = 1.0 / 60;

    static readonly List<TriangleBatch> Batches = [];

    /// <summary>Triangles with the same texture, in window coordinates.</summary>
    readonly record struct TriangleBatch(uint TextureId, Vertex[] Vertices);

    readonly record struct Vertex(Vector2 Position, Vector2 Uv, uint Rgba);

    /// <summary>Build opens what is measured. It returns the save folder to delete afterwards, or null.</summary>
    static readonly (string Name, Func<string?> Build)[] Cases =
    [
        ("the gallery of the world", MakeSceneBuilder(ArenaGallery.BuildScene)),
        ("the gallery of the kit", MakeSceneBuilder(UiKitGallery.BuildScene)),
        ("the map with all countries", MakeSceneBuilder(MapGallery.OpenZoomedOut)),
        ("the globe", MakeSceneBuilder(GlobeGallery.OpenZoomedOut)),
        ($"{ScrollingCards.Count} cards that scroll", MakeSceneBuilder(ScrollingCards.BuildScene)),
        ("the collection of characters", OpenCharacterCollectionInNewSaveFolder),
        ("a match with six bots", static () => MatchBenchmarks.StartMatchInNewSaveFolder()),
        ("fifty in the lava", static () =>
            EventMatchBenchmarks.StartMatchInNewSaveFolder(GameMode.BattleRoyale)
        ),
    ];

    public static void RunAll()
    {
        var wanted = Array.FindAll(Cases, drawn => Bench.MatchesFilter(drawn.Name));
        if (wanted is [])
            return;
        GameLoop.Reset();
        MainThread.UseCurrentThread();
        try
        {
            VirtualDisplay.OpenGameWindow((720, 1280));
        }
        catch (StageException e)
        {
            Bench.PrintNote(e.Message);
            return;
        }
        var start = Stopwatch.GetTimestamp();
        GameWindow.Close();
        VirtualDisplay.OpenGameWindow((720, 1280));
        GameWindow.RunFrame(FrameSeconds);
        Bench.PrintNote(
            $"the window opens in {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms"
        );
        foreach (var (name, build) in wanted)
        {
            var save = build();
            MeasureScene(name);
            if (save is null)
                GameLoop.Shutdown();
            else
                MatchBenchmarks.ShutDownAndDeleteSave(save);
            GameLoop.Reset();
        }
        GameWindow.Close();
    }

    static string OpenCharacterCollectionInNewSaveFolder()
    {
        var save = MatchBenchmarks.StartGameInNewSaveFolder();
        ScreenOpeningBenchmarks.OpenCharacterCollection(ServiceController.Get<UIController>());
        return save;
    }

    static Func<string?> MakeSceneBuilder(Action build) =>
        () =>
        {
            build();
            return null;
        };

    static void MeasureScene(string name)
    {
        for (var i = 0; i < 90; i++)
            GameWindow.RunFrame(FrameSeconds);
        CollectTriangles();
        Bench.Measure(
            $"{name}, 720x1280",
            () => GameWindow.RunFrame(FrameSeconds),
            DrawTrianglesOnly,
            callsPerRepetition: 4
        );
        var (calls, triangles) = Renderer.LastFrameStats;
        Bench.PrintNote(
            $"{calls} draw calls and {triangles} triangles, the bare loop {Batches.Count} and {Batches.Sum(batch => batch.Vertices.Length) / 3}"
        );
    }

    static void CollectTriangles()
    {
        Batches.Clear();
        var list = new DrawList();
        foreach (var camera in Camera.All.Where(camera => camera.Target is null))
        {
            Renderer.CollectTriangles(camera, list);
            CollectTriangles(list, camera.ViewProjection);
        }
        list.Clear();
        UserInterface.Draw(list);
        CollectTriangles(list, Renderer.CanvasProjection);
    }

    static void CollectTriangles(DrawList list, Matrix4x4 projection)
    {
        foreach (var batch in list.Batches)
        {
            var corners = new Vertex[batch.IndexCount];
            for (var i = 0; i < corners.Length; i++)
                corners[i] =
                    batch.MeshInstanceNumber > 0
                        ? ToVertex(list.MeshInstances[batch.MeshInstanceNumber - 1], i, projection)
                        : ToVertex(list.Vertices[list.Indices[batch.FirstIndex + i]], projection);
            Batches.Add(new(GpuTextures.UploadAndGetId(batch.Texture), corners));
        }
    }

    static Vertex ToVertex(in DrawVertex vertex, in Matrix4x4 projection) =>
        new(ProjectToWindow(vertex.Position, projection), vertex.Uv, vertex.Rgba);

    static Vertex ToVertex(
        in DrawList.MeshInstance meshInstance,
        int cornerIndex,
        in Matrix4x4 projection
    ) =>
        new(
            ProjectToWindow(
                Vector3.Transform(
                    meshInstance.Mesh.Vertices[meshInstance.Mesh.Triangles[cornerIndex]],
                    meshInstance.ToWorldMatrix
                ),
                projection
            ),
            default,
            meshInstance.Tint.ToRgba()
        );

    static Vector2 ProjectToWindow(Vector3 position, in Matrix4x4 projection)
    {
        var seen = Vector4.Transform(new Vector4(position, 1), projection);
        return new Vector2(1 + seen.X / seen.W, 1 - seen.Y / seen.W)
            * new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight())
            / 2;
    }

    static void DrawTrianglesOnly()
    {
        const int triangles = 4;
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.White);
        Rlgl.DisableBackfaceCulling();
        foreach (var batch in Batches)
        {
            Rlgl.SetTexture(batch.TextureId);
            Rlgl.Begin(triangles);
            foreach (ref readonly var corner in batch.Vertices.AsSpan())
            {
                var rgba = corner.Rgba;
                Rlgl.Color4ub(
                    (byte)(rgba >> 24),
                    (byte)(rgba >> 16),
                    (byte)(rgba >> 8),
                    (byte)rgba
                );
                Rlgl.TexCoord2f(corner.Uv.X, corner.Uv.Y);
                Rlgl.Vertex2f(corner.Position.X, corner.Position.Y);
            }
            Rlgl.End();
        }
        Rlgl.SetTexture(0);
        Raylib.EndDrawing();
    }
}
