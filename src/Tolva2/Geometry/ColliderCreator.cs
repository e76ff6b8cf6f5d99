namespace Tolva2.Geometry;

/// <summary>Creates colliders in the shape of a mesh.</summary>
[UnusedInGame(Reason = "colliders get their outlines directly, not from a mesh")]
public static class ColliderCreator
{
    /// <summary>Gives the object a collider with the outlines of the mesh, including holes, or changes the one it has.</summary>
    public static void CreateCollider(SceneObject thing, Mesh mesh) =>
        thing.GetOrAdd<PolygonCollider>().SetOutline([.. FindOutlines(mesh)]);

    /// <summary>Returns the outlines of the mesh, which consist of the edges that belong to only one triangle.</summary>
    static IEnumerable<Vector2[]> FindOutlines(Mesh mesh)
    {
        var edges = new HashSet<(int From, int To)>();
        var triangles = mesh.Triangles;
        for (var i = 0; i < triangles.Length; i++)
        {
            var (from, to) = (triangles[i], triangles[i % 3 == 2 ? i - 2 : i + 1]);
            if (!edges.Remove((to, from)))
                edges.Add((from, to));
        }
        var next = new Dictionary<int, int>();
        foreach (var (from, to) in edges)
            next.TryAdd(from, to);
        while (next.Count > 0)
        {
            var ring = new List<Vector2>();
            for (var at = next.Keys.First(); next.Remove(at, out var to); at = to)
                ring.Add(mesh.Vertices[at].XY());
            yield return [.. ring];
        }
    }
}
