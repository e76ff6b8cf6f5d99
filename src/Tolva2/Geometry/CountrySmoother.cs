namespace Tolva2.Geometry;

/// <summary>Turns the few corners of an outline into the smooth ring that one plays in.</summary>
public static class CountrySmoother
{
    const float StepAlongOutline = 0.0015f;

    /// <summary>
    /// Points of the closed cubic B-spline that these corners steer, 667 whatever their number. The first is not repeated.
    /// </summary>
    public static Vector2[] Smooth(ReadOnlySpan<Vector2> corners)
    {
        var ring = new List<Vector2>(667);
        // The sum in single precision decides how many points there are.
        for (var along = 0f; along < 1; along += StepAlongOutline)
            ring.Add(PointAt(corners, along * corners.Length));
        return [.. ring];
    }

    /// <summary>The same ring moved outwards.</summary>
    public static Vector2[] Grow(ReadOnlySpan<Vector2> ring, float by)
    {
        var grown = new Vector2[ring.Length];
        for (var i = 0; i < ring.Length; i++)
        {
            var along = ring[(i + 1) % ring.Length] - ring[(i + ring.Length - 1) % ring.Length];
            grown[i] = ring[i] + Vector2.Normalize(new(along.Y, -along.X)) * by;
        }
        return grown;
    }

    /// <summary>The inside of the ring as a flat surface that faces the viewer.</summary>
    public static Mesh ToMesh(Vector2[] ring)
    {
        var mesh = new Mesh();
        mesh.Set(
            Array.ConvertAll(ring, point => point.WithZ(0)),
            Triangulator.Triangulate(ring),
            normals: Enumerable.Repeat(-Vector3.UnitZ, ring.Length).ToArray()
        );
        return mesh;
    }

    static Vector2 PointAt(ReadOnlySpan<Vector2> corners, float place)
    {
        var first = (int)place;
        var t = place - first;
        var rest = 1 - t;
        return (
                corners[first % corners.Length] * (rest * rest * rest)
                + corners[(first + 1) % corners.Length] * (3 * t * t * t - 6 * t * t + 4)
                + corners[(first + 2) % corners.Length] * (-3 * t * t * t + 3 * t * t + 3 * t + 1)
                + corners[(first + 3) % corners.Length] * (t * t * t)
            ) / 6;
    }
}
