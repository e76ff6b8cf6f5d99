using Clipper2Lib;
using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.Bench;

/// <summary>Measures capturing land. The baseline calls the clipping library directly for the same work.</summary>
static class LandCaptureBenchmarks
{
    const int CallsPerRepetition = 20;
    const int Captures = 400;

    public static void RunAll()
    {
        MeasureLandCapture(landPointCount: 300);
        MeasureLandCapture(landPointCount: 2000);
    }

    static void MeasureLandCapture(int landPointCount)
    {
        GameLoop.Reset();
        new SceneObject().Add(
            new SceneServiceController
            {
                Id = ServiceControllerIds.SceneSuperGoal,
                AutoInitialize = true,
                SceneServices = [new SceneObject().Add<ZoneManager>()],
            }
        );
        var land = MakeWavyLand(landPointCount);
        var trail = MakeTrailAlongBorder(land);
        var player = new SceneObject().Add<Player>();
        var (ring, loop) = (ToClipperPath(land), ToClipperPath(Territory.MakeLoop(land, trail)));
        var fresh = new Queue<Zone>();
        while (fresh.Count < Captures)
            fresh.Enqueue(MakeZoneWithLand());

        WarmUpJitCompiler();
        Bench.Measure(
            $"A capture on land of {landPointCount:N0} points",
            () => fresh.Dequeue().DrawZone(trail, player),
            CallClipperDirectly,
            CallsPerRepetition
        );
        GameLoop.Shutdown();

        Zone MakeZoneWithLand()
        {
            var zone = new SceneObject().Add(new Zone { OwnerID = 2 });
            zone.GenerateZoneMesh(land);
            return zone;
        }

        // The JIT compiler optimises methods that are called often, but only after a pause without new methods.
        void WarmUpJitCompiler()
        {
            for (var i = 1; i <= 200; i++)
            {
                MakeZoneWithLand().DrawZone(trail, player);
                CallClipperDirectly();
                if (i % 50 == 0)
                    Thread.Sleep(200);
            }
        }

        void CallClipperDirectly()
        {
            var merged = Clipper.Union([ring], [loop], FillRule.NonZero);
            Clipper.Triangulate(merged, out _, useDelaunay: false);
            Clipper.Triangulate([loop], out _, useDelaunay: false);
        }
    }

    /// <summary>Makes land with a wavy border. More points make the land larger, not its border finer.</summary>
    static Vector2[] MakeWavyLand(int pointCount)
    {
        var ring = new Vector2[pointCount];
        for (var i = 0; i < pointCount; i++)
        {
            var angle = i * 360f / pointCount;
            var wave =
                1 + 0.15f * Maths.Direction(angle * 7).X + 0.05f * Maths.Direction(angle * 19).Y;
            ring[i] = Maths.Direction(angle) * wave * pointCount / 14;
        }
        return ring;
    }

    /// <summary>Makes a trail that leaves the land, runs along a sixth of its border and returns.</summary>
    static List<Vector2> MakeTrailAlongBorder(Vector2[] land)
    {
        var trail = new List<Vector2>();
        var length = land.Length / 6;
        for (var i = 0; i <= length; i++)
            trail.Add(land[i] * (1.002f + 0.3f * MathF.Sin(MathF.PI * i / length)));
        return trail;
    }

    static Path64 ToClipperPath(Vector2[] outline) =>
        new(outline.Select(point => new Point64(point.X * 10000.0, point.Y * 10000.0)));
}
