using Clipper2Lib;
using Tolva2.Geometry;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Shape of a country or other land on the map: its meshes, and a test whether a point lies inside. Other countries that it
/// encloses are cut out.
/// </summary>
public sealed class CountryShape : IDisposable
{
    const float MaxEdgeLength = 40;

    /// <summary>How far the border may reach out at a corner, as a multiple of its width. Sharper corners are cut off.</summary>
    const float MaxMiter = 1.4f;

    /// <summary>
    /// Islands with a shorter diagonal have a thinner border, or else groups of them would look all white.
    /// </summary>
    const float SmallIslandDiagonal = 6;

    /// <summary>Border width of small islands, as a fraction of the usual width.</summary>
    const float SmallIslandBorder = 0.4f;

    static readonly Lazy<IReadOnlyList<CountryShape>> Countries = new(() =>
        [.. WorldAssets.Countries.Select(Make)]
    );

    readonly IReadOnlyList<Vector2[]> _lands;
    readonly IReadOnlyList<Vector2[]> _enclaves;

    /// <param name="landOutlines">Outlines of all pieces of land, the largest first.</param>
    public CountryShape(
        IReadOnlyList<Vector2[]> landOutlines,
        IReadOnlyList<Vector2[]> enclaveOutlines
    )
    {
        (_lands, _enclaves) = (landOutlines, enclaveOutlines);
        Bounds = Bounds.Of([.. landOutlines.SelectMany(land => land)]);
        MainlandBounds = Bounds.Of(landOutlines[0]);
        Vector2[][] rings = [.. landOutlines.Concat(enclaveOutlines).Select(SplitLongEdges)];
        TopMesh = MakeTopMesh(
            enclaveOutlines.Count == 0
                ? landOutlines
                : TolvaClipper.ClipAll(
                    [.. landOutlines],
                    [.. enclaveOutlines],
                    ClipType.Difference
                ),
            rings
        );
        SideMesh = MakeSideMesh(rings);
    }

    /// <summary>
    /// The shapes of all countries, in the order of <see cref="WorldAssets.Countries"/>. Do not dispose them: all maps share
    /// them.
    /// </summary>
    public static IReadOnlyList<CountryShape> All => Countries.Value;

    public Bounds Bounds { get; }

    /// <summary>Bounds of the largest piece of land.</summary>
    public Bounds MainlandBounds { get; }

    /// <summary>Bounds of all countries together.</summary>
    public static Bounds World { get; } =
        All.Aggregate(Bounds.Empty, (world, shape) => world.With(shape.Bounds));

    /// <summary>
    /// The flat top of the land, and the triangles of its border. The shader widens the border along the UVs. Normals point down on
    /// the top, and up on the border.
    /// </summary>
    public Mesh TopMesh { get; }

    /// <summary>The vertical sides of the land, one unit deep.</summary>
    public Mesh SideMesh { get; }

    public bool Contains(Vector2 position) =>
        Bounds.Contains(position)
        && IsInsideAny(_lands, position)
        && !IsInsideAny(_enclaves, position);

    public void Dispose()
    {
        TopMesh.Dispose();
        SideMesh.Dispose();
    }

    /// <summary>Makes the shape of a country. Other countries that lie inside it are cut out.</summary>
    static CountryShape Make(WorldV3CountryModel country) =>
        new(
            country.IslandOutlines,
            [
                .. WorldAssets
                    .Countries.Where(country.Surrounds)
                    .SelectMany(other => other.IslandOutlines),
            ]
        );

    static bool IsInsideAny(IReadOnlyList<Vector2[]> outlines, Vector2 position)
    {
        // Not foreach, which would allocate an enumerator. The map asks in each frame.
        for (var i = 0; i < outlines.Count; i++)
            if (MeshUtils.IsPointInside(position, outlines[i]))
                return true;
        return false;
    }

    static Mesh MakeTopMesh(
        IReadOnlyList<Vector2[]> surfacePolygons,
        IReadOnlyList<Vector2[]> borderOutlines
    )
    {
        var (vertices, triangles) = (new List<Vertex>(), new List<int>());
        foreach (var surface in surfacePolygons)
            AddPolygon(vertices, triangles, surface);
        foreach (var ring in borderOutlines)
        {
            var first = vertices.Count;
            var isSmall = Bounds.Of(ring).Size.Length() < SmallIslandDiagonal;
            for (var i = 0; i < ring.Length; i++)
                AddBorderVertices(vertices, ring, i, isSmall ? SmallIslandBorder : 1);
            AddClosedTriangleStrip(triangles, first, (vertices.Count - first) / 2);
        }
        return ToMesh(vertices, triangles);
    }

    /// <summary>
    /// Adds border vertices for one point of an outline. Cuts sharp corners off, because they look like spikes.
    /// </summary>
    static void AddBorderVertices(
        List<Vertex> vertices,
        Vector2[] outline,
        int pointIndex,
        float borderWidth
    )
    {
        var place = outline[pointIndex].WithZ(0);
        ReadOnlySpan<Vector2> way =
        [
            outline[(pointIndex + outline.Length - 1) % outline.Length],
            outline[pointIndex],
            outline[(pointIndex + 1) % outline.Length],
        ];
        var across = DrawListExtensions.GetMiter(way, 1, isClosed: false);
        if (across.Length() < MaxMiter)
            Add(across);
        else
        {
            Add(DrawListExtensions.GetMiter(way[..2], 1, isClosed: false));
            Add(DrawListExtensions.GetMiter(way[1..], 0, isClosed: false));
        }

        void Add(Vector2 side)
        {
            vertices.Add(new(place, side * borderWidth, Vector3.UnitZ));
            vertices.Add(new(place, -side * borderWidth, Vector3.UnitZ));
        }
    }

    /// <summary>
    /// Adds a polygon, with triangles that are small enough to be bent around a globe. Long edges are halved in the same way for
    /// both triangles at the edge, so that no gaps appear.
    /// </summary>
    static void AddPolygon(List<Vertex> vertices, List<int> triangles, Vector2[] polygon)
    {
        var known = new Dictionary<Vector2, int>();
        var indices = Triangulator.Triangulate(polygon);
        for (var i = 0; i < indices.Length; i += 3)
            Add(polygon[indices[i]], polygon[indices[i + 1]], polygon[indices[i + 2]]);

        void Add(Vector2 a, Vector2 b, Vector2 c)
        {
            var (ab, bc, ca) = (
                Vector2.DistanceSquared(a, b),
                Vector2.DistanceSquared(b, c),
                Vector2.DistanceSquared(c, a)
            );
            var longest = Math.Max(ab, Math.Max(bc, ca));
            if (longest > MaxEdgeLength * MaxEdgeLength)
            {
                while (ab < longest)
                    (a, b, c, ab, bc, ca) = (b, c, a, bc, ca, ab);
                var middle = (a + b) / 2;
                Add(a, middle, c);
                Add(middle, b, c);
                return;
            }
            triangles.AddRange([IndexOf(a), IndexOf(b), IndexOf(c)]);
        }

        int IndexOf(Vector2 point)
        {
            if (known.TryAdd(point, vertices.Count))
                vertices.Add(new(point.WithZ(0), Vector2.Zero, -Vector3.UnitZ));
            return known[point];
        }
    }

    /// <summary>Adds points to the long edges of an outline, so that it can be bent around a globe.</summary>
    static Vector2[] SplitLongEdges(Vector2[] outline) =>
        [
            .. outline.SelectMany(
                (point, i) => SplitIntoShortEdges(point, outline[(i + 1) % outline.Length])
            ),
        ];

    static IEnumerable<Vector2> SplitIntoShortEdges(Vector2 start, Vector2 end)
    {
        if (Vector2.DistanceSquared(start, end) <= MaxEdgeLength * MaxEdgeLength)
            return [start];
        var middle = (start + end) / 2;
        return SplitIntoShortEdges(start, middle).Concat(SplitIntoShortEdges(middle, end));
    }

    static Mesh MakeSideMesh(IReadOnlyList<Vector2[]> outlines)
    {
        var (vertices, triangles) = (new List<Vertex>(), new List<int>());
        foreach (var ring in outlines)
        {
            AddClosedTriangleStrip(triangles, vertices.Count, ring.Length);
            foreach (var point in ring)
            {
                vertices.Add(new(point.WithZ(0), Vector2.Zero, -Vector3.UnitZ));
                vertices.Add(new(point.WithZ(1), Vector2.Zero, -Vector3.UnitZ));
            }
        }
        return ToMesh(vertices, triangles);
    }

    /// <summary>Connects pairs of vertices to a closed band of triangles, such as the sides of an island.</summary>
    static void AddClosedTriangleStrip(
        List<int> triangles,
        int firstVertexIndex,
        int vertexPairCount
    )
    {
        for (var i = 0; i < vertexPairCount; i++)
        {
            var (here, next) = (
                firstVertexIndex + i * 2,
                firstVertexIndex + (i + 1) % vertexPairCount * 2
            );
            triangles.AddRange([here, here + 1, next, next, here + 1, next + 1]);
        }
    }

    static Mesh ToMesh(List<Vertex> vertices, List<int> triangles)
    {
        var mesh = new Mesh();
        mesh.Set(
            [.. vertices.Select(vertex => vertex.Position)],
            [.. triangles],
            uvs: [.. vertices.Select(vertex => vertex.Uv)],
            normals: [.. vertices.Select(vertex => vertex.Normal)]
        );
        return mesh;
    }

    readonly record struct Vertex(Vector3 Position, Vector2 Uv, Vector3 Normal);
}
