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

    /// <summary>Returns whether the outline comes nearer to the point than this distance.</summary>
    public static bool IsNearOutline(Vector2 point, ReadOnlySpan<Vector2> outline, float distance)
    {
        if (outline.IsEmpty)
            return false;
        var from = outline[^1] - point;
        foreach (var corner in outline)
        {
            var to = corner - point;
            var edge = to - from;
            // Most edges are so far away that the exact distance does not matter.
            if (
                from.LengthSquared() <= 2 * (distance * distance + edge.LengthSquared())
                && GetSquaredDistanceFromOrigin(from, edge) < distance * distance
            )
                return true;
            from = to;
        }
        return false;
    }

    /// <summary>Returns the distance from the point to the nearest place on the outline.</summary>
    public static float GetDistanceToOutline(Vector2 point, ReadOnlySpan<Vector2> outline)
    {
        var leastSquared = float.MaxValue;
        var from = outline[^1] - point;
        foreach (var corner in outline)
        {
            var to = corner - point;
            var squared = GetSquaredDistanceFromOrigin(from, to - from);
            if (squared < leastSquared)
                leastSquared = squared;
            from = to;
        }
        return MathF.Sqrt(leastSquared);
    }

    /// <summary>Returns the squared distance from the origin to the nearest place on an edge, or NaN if its length is 0.</summary>
    static float GetSquaredDistanceFromOrigin(Vector2 start, Vector2 edge)
    {
        var fraction = Math.Clamp(-Vector2.Dot(start, edge) / edge.LengthSquared(), 0, 1);
        return (start + edge * fraction).LengthSquared();
    }
}
