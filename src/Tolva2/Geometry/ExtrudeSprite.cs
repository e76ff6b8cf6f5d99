namespace Tolva2.Geometry;

/// <summary>Turns a flat outline into a solid mesh.</summary>
[UnusedInGame(Reason = "solid objects make their meshes themselves")]
public static class ExtrudeSprite
{
    /// <summary>Returns a closed mesh between two z coordinates. The front is at most at 0, and the back at least at 0.</summary>
    public static Mesh CreateMesh(Vector2[] poly, float frontDistance, float backDistance)
    {
        var (front, back) = (Math.Min(frontDistance, 0), Math.Max(backDistance, 0));
        var count = poly.Length;
        var vertices = new Vector3[count * 2];
        var triangles = new List<int>(Triangulator.Triangulate(poly));
        for (var i = triangles.Count - 1; i >= 0; i--)
            triangles.Add(count + triangles[i]);
        for (var i = 0; i < count; i++)
        {
            (vertices[i], vertices[count + i]) = (poly[i].WithZ(front), poly[i].WithZ(back));
            var next = (i + 1) % count;
            triangles.AddRange([i, next, count + i, next, count + next, count + i]);
        }
        var mesh = new Mesh();
        mesh.Set(vertices, [.. triangles]);
        return mesh;
    }
}
