using Tolva2.Geometry;
using ClipType = Clipper2Lib.ClipType;

namespace Tolva2.Tests.Geometry;

/// <summary>
/// Simulated match in which characters win land and take it from each other at random. Checks all outlines after each move.
/// </summary>
sealed class RandomLandMatch
{
    const int CharacterCount = 6;
    const float MaxAreaErrorFraction = 0.001f;

    /// <summary>
    /// Area in square units by which two lands may overlap, because the coordinates of their borders are rounded.
    /// </summary>
    const float MaxOverlapArea = 0.01f;

    readonly Dice _dice;
    readonly Vector2[] _arena;
    readonly Bounds _bounds;
    readonly Vector2[][] _lands = new Vector2[CharacterCount][];

    public RandomLandMatch(Vector2[] arena, ulong seed)
    {
        (_arena, _bounds, _dice) = (arena, Bounds.Of(arena), new(seed));
        Array.Fill(_lands, []);
        for (var i = 0; i < CharacterCount; i++)
            _lands[i] = MakeStartingLand();
    }

    /// <summary>How many times land was won or lost so far.</summary>
    public int MoveCount { get; private set; }

    public void PlayLoop()
    {
        var winner = _dice.Next(CharacterCount);
        var trail = MakeRandomTrail(_lands[winner]);
        if (trail.Count == 0)
            return;
        CaptureLoop(ref _lands[winner], trail);
        for (var victim = 0; victim < CharacterCount; victim++)
            if (
                victim != winner
                && TolvaClipper.TryGetOverlapSurfaceArea(
                    _lands[winner],
                    _lands[victim],
                    out var lost
                )
            )
                CutLand(ref _lands[victim], _lands[winner], lost);
    }

    void CaptureLoop(ref Vector2[] land, List<Vector2> trail)
    {
        var loop = Territory.MakeLoop(land, trail);
        var grown = Territory.AddLoop(land, loop);
        AssertValidLand(grown);
        Assert.Empty(TolvaClipper.ClipAll(land, grown, ClipType.Difference));
        Assert.Empty(TolvaClipper.ClipAll(loop, grown, ClipType.Difference));
        land = grown;
        MoveCount++;
    }

    void CutLand(ref Vector2[] land, Vector2[] cutter, float lostArea)
    {
        var before = MathUtils.GetPolygonSurface(land);
        var left = 0f;
        foreach (var piece in TolvaClipper.ClipAll(land, cutter, ClipType.Difference))
        {
            AssertValidLand(piece);
            TolvaClipper.TryGetOverlapSurfaceArea(piece, cutter, out var shared);
            Assert.InRange(shared, 0, MaxOverlapArea);
            left += MathUtils.GetPolygonSurface(piece);
        }
        Assert.InRange(
            left + lostArea,
            before * (1 - MaxAreaErrorFraction),
            before * (1 + MaxAreaErrorFraction)
        );

        var kept = Territory.Subtract(land, cutter, _dice.Pick(land));
        land =
            kept.Length == 0 || MathUtils.GetPolygonSurface(kept) < 3 ? MakeStartingLand() : kept;
        MoveCount++;
    }

    static void AssertValidLand(Vector2[] outline)
    {
        Assert.False(OutlineChecks.CrossesItself(outline), "Land crosses itself");
        Assert.True(MathUtils.GetSignedArea(outline) > 0, "Land was a hole");
        var triangles = Triangulator.Triangulate(outline);
        Assert.Equal(
            MathUtils.GetPolygonSurface(outline),
            MeshUtils.GetMeshArea(outline, triangles),
            0.01f
        );
    }

    /// <summary>Returns a circle in a free part of the arena, or anywhere if no free place is found.</summary>
    Vector2[] MakeStartingLand()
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

    /// <summary>
    /// Returns a random trail that leaves the land and comes back. Empty if the trail crosses itself or does not return.
    /// </summary>
    List<Vector2> MakeRandomTrail(Vector2[] land)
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
            var home = land[Territory.FindNearestPointIndex(land, at)] - at;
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
