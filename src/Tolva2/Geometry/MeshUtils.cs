namespace Tolva2.Geometry;

/// <summary>Calculates the area of meshes, and whether a point lies inside an outline or near it.</summary>
public static class MeshUtils
{
    public static float GetMeshArea(Mesh mesh) => GetMeshArea(mesh.Vertices, mesh.Triangles);

    /// <summary>Returns the total area of all triangles, whether their corners run clockwise or not.</summary>
    public static float GetMeshArea(Vector3[] vertices, int[] triangles)
    {
        var sum = 0.0;
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            var corner = vertices[triangles[i]];
            var (a, b) = (vertices[triangles[i + 1]] - corner, vertices[triangles[i + 2]] - corner);
            sum += Vector3.Cross(a, b).Length();
        }
        return (float)(sum / 2);
    }

    public static float GetMeshArea(Vector2[] vertices, int[] triangles)
    {
        var sum = 0.0;
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            var corner = vertices[triangles[i]];
            var (a, b) = (vertices[triangles[i + 1]] - corner, vertices[triangles[i + 2]] - corner);
            sum += MathF.Abs(Maths.Cross(a, b));
        }
        return (float)(sum / 2);
    }

    /// <summary>Returns whether the point lies inside the outline. False if the outline is null or empty.</summary>
    public static bool IsPointInside(Vector2 point, IReadOnlyList<Vector2>? outline)
    {
        if (outline is null or { Count: 0 })
            return false;
        var points = outline.AsSpan();
        var inside = false;
        var before = points[^1];
        foreach (var at in points)
        {
            if (
                at.Y <= point.Y != before.Y <= point.Y
                && point.X < at.X + (point.Y - at.Y) * (before.X - at.X) / (before.Y - at.Y)
            )
                inside = !inside;
            before = at;
        }
        return inside;
    }

    /// <summary>Returns the distance from the point to the nearest place on the outline.</summary>
    public static float GetDistanceToOutline(Vector2 point, ReadOnlySpan<Vector2> outline)
    {
        var leastSquared = float.MaxValue;
        var from = outline[^1] - point;
        foreach (var corner in outline)
        {
            var to = corner - point;
            var edge = to - from;
            var fraction = Math.Clamp(-Vector2.Dot(from, edge) / edge.LengthSquared(), 0, 1);
            var squared = (from + edge * fraction).LengthSquared();
            // False for an edge whose length is 0, because its fraction is not a number.
            if (squared < leastSquared)
                leastSquared = squared;
            from = to;
        }
        return MathF.Sqrt(leastSquared);
    }
}
