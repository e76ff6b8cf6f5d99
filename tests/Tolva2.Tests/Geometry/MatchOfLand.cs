using Tolva2.Geometry;
using ClipType = Clipper2Lib.ClipType;

namespace Tolva2.Tests.Geometry;

/// <summary>Some rivals who win loops and cut each other in one arena, checked after each move.</summary>
sealed class MatchOfLand
{
    const int Rivals = 6;
    const float Accuracy = 0.001f;

    /// <summary>In square units, along a border that was rounded.</summary>
    const float MostShared = 0.01f;

    readonly Dice _dice;
    readonly Vector2[] _arena;
    readonly Bounds _bounds;
    readonly Vector2[][] _lands = new Vector2[Rivals][];

    public MatchOfLand(Vector2[] arena, ulong seed)
    {
        (_arena, _bounds, _dice) = (arena, Bounds.Of(arena), new(seed));
        Array.Fill(_lands, []);
        for (var i = 0; i < Rivals; i++)
            _lands[i] = Settle();
    }

    /// <summary>Captures and cuts so far.</summary>
    public int Moves { get; private set; }

    public void PlayLoop()
    {
        var winner = _dice.Next(Rivals);
        var trail = Walk(_lands[winner]);
        if (trail.Count == 0)
            return;
        Capture(ref _lands[winner], trail);
        for (var victim = 0; victim < Rivals; victim++)
            if (
                victim != winner
                && TolvaClipper.TryGetOverlapSurfaceArea(
                    _lands[winner],
                    _lands[victim],
                    out var lost
                )
            )
                Cut(ref _lands[victim], _lands[winner], lost);
    }

    void Capture(ref Vector2[] land, List<Vector2> trail)
    {
        var loop = Territory.MakeLoop(land, trail);
        var grown = Territory.AddLoop(land, loop);
        Check(grown);
        Assert.Empty(TolvaClipper.ClipAll(land, grown, ClipType.Difference));
        Assert.Empty(TolvaClipper.ClipAll(loop, grown, ClipType.Difference));
        land = grown;
        Moves++;
    }

    void Cut(ref Vector2[] land, Vector2[] cutter, float lost)
    {
        var before = MathUtils.GetPolygonSurface(land);
        var left = 0f;
        foreach (var piece in TolvaClipper.ClipAll(land, cutter, ClipType.Difference))
        {
            Check(piece);
            TolvaClipper.TryGetOverlapSurfaceArea(piece, cutter, out var shared);
            Assert.InRange(shared, 0, MostShared);
            left += MathUtils.GetPolygonSurface(piece);
        }
        Assert.InRange(left + lost, before * (1 - Accuracy), before * (1 + Accuracy));

        var kept = Territory.Subtract(land, cutter, _dice.Pick(land));
        land = kept.Length == 0 || MathUtils.GetPolygonSurface(kept) < 3 ? Settle() : kept;
        Moves++;
    }

    static void Check(Vector2[] ring)
    {
        Assert.False(RingChecks.CrossesItself(ring), "Land crosses itself");
        Assert.True(MathUtils.GetSignedArea(ring) > 0, "Land was a hole");
        var triangles = Triangulator.Triangulate(ring);
        Assert.Equal(
            MathUtils.GetPolygonSurface(ring),
            MeshUtils.GetMeshArea(ring, triangles),
            0.01f
        );
    }

    /// <summary>A circle at a free place, or anywhere when there is none.</summary>
    Vector2[] Settle()
    {
        for (var tries = 0; ; tries++)
        {
            var centre = new Vector2(
                _dice.Between(_bounds.Min.X, _bounds.Max.X),
                _dice.Between(_bounds.Min.Y, _bounds.Max.Y)
            );
            if (
                MeshUtils.IsPointInside(centre, _arena)
                && (
                    tries > 100
                    || !Array.Exists(_lands, land => MeshUtils.IsPointInside(centre, land))
                )
            )
                return TolvaClipper.Intersection(
                    VectorExtends.GetCirclePoints(centre, _dice.Between(3, 9)),
                    _arena
                );
        }
    }

    /// <summary>Wanders out of the land and back; no trail where it meets itself or finds no way home.</summary>
    List<Vector2> Walk(Vector2[] land)
    {
        const float Step = 0.4f;
        const int MostSteps = 600;
        const int Head = 4;

        var start = _dice.Next(land.Length);
        var outwards = (land[(start + 1) % land.Length] - land[start])
            .Rotated(-90)
            .NormalizedOrZero();
        var at = land[start] + outwards * Step;
        var (heading, turn, wander) = (outwards.AngleInDegrees(), 0f, _dice.Next(5, 160));
        var trail = new List<Vector2> { at };
        if (MeshUtils.IsPointInside(at, land))
            return [];
        while (MeshUtils.IsPointInside(at, _arena) && trail.Count < MostSteps)
        {
            var home = land[Territory.FindNearestIndex(land, at)] - at;
            turn =
                trail.Count < wander
                    ? turn / 2 + _dice.Between(-8, 8)
                    : Maths.SignedAngleInDegrees(Maths.Direction(heading), home);
            turn = Math.Clamp(turn, -25, 25);
            heading += turn;
            for (
                var i = 0;
                i < 24 && !MeshUtils.IsPointInside(at + Maths.Direction(heading) * Step, _arena);
                i++
            )
                heading += 15;
            at += Maths.Direction(heading) * Step * _dice.Between(0.7f, 1.2f);
            trail.Add(at);
            if (MeshUtils.IsPointInside(at, land))
                return trail;
            if (trail.SkipLast(Head).Any(point => Vector2.Distance(point, at) < Step))
                return [];
        }
        return [];
    }
}
