using Clipper2Lib;
using Tolva2.Geometry;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Land as the map shows it and hits it, without the countries that lie inside.</summary>
public sealed class CountryShape : IDisposable
{
    const float LongestEdge = 40;

    /// <summary>How far the edge may reach out at a corner, times its usual width.</summary>
    const float LongestMiter = 1.4f;

    /// <summary>
    /// Lands with a smaller diagonal, in units of the map, have a thinner edge. Otherwise groups of small islands look all white.
    /// </summary>
    const float SmallLand = 20;

    /// <summary>Edge width of the smallest lands, as a fraction of the usual width.</summary>
    const float ThinnestEdge = 0.4f;

    static readonly Lazy<IReadOnlyList<CountryShape>> Countries = new(() =>
        [.. WorldAssets.Countries.Select(Of)]
    );

    readonly IReadOnlyList<Vector2[]> _lands;
    readonly IReadOnlyList<Vector2[]> _enclaves;

    public CountryShape(IReadOnlyList<Vector2[]> lands, IReadOnlyList<Vector2[]> enclaves)
    {
        (_lands, _enclaves) = (lands, enclaves);
        Bounds = Bounds.Of([.. lands.SelectMany(land => land)]);
        IReadOnlyList<Vector2[]> rings = [.. lands.Concat(enclaves).Select(WithHalvedEdges)];
        Top = MakeTop(enclaves.Count == 0 ? lands : CutOut(lands, enclaves), rings);
        Side = MakeSide(rings);
    }

    /// <summary>Those of all countries, in their order. They stay on the graphics card, whatever becomes of the map.</summary>
    public static IReadOnlyList<CountryShape> All => Countries.Value;

    public Bounds Bounds { get; }

    /// <summary>Around all countries.</summary>
    public static Bounds World { get; } =
        All.Aggregate(Bounds.Empty, (world, shape) => world.With(shape.Bounds));

    /// <summary>The surface, and around it a line whose corners know where it widens to.</summary>
    public Mesh Top { get; }

    /// <summary>What is seen below the edges, one unit deep.</summary>
    public Mesh Side { get; }

    public bool Contains(Vector2 place) =>
        Bounds.Contains(place) && IsIn(_lands, place) && !IsIn(_enclaves, place);

    public void Dispose()
    {
        Top.Dispose();
        Side.Dispose();
    }

    /// <summary>A country may lie inside another one, and is no part of that.</summary>
    static CountryShape Of(WorldV3CountryModel country) =>
        new(
            country.OutlineIslands,
            [
                .. WorldAssets
                    .Countries.Where(country.Surrounds)
                    .SelectMany(other => other.OutlineIslands),
            ]
        );

    static bool IsIn(IReadOnlyList<Vector2[]> rings, Vector2 place)
    {
        foreach (var ring in rings)
            if (MeshUtils.IsPointInside(place, ring))
                return true;
        return false;
    }

    static IReadOnlyList<Vector2[]> CutOut(
        IReadOnlyList<Vector2[]> lands,
        IReadOnlyList<Vector2[]> enclaves
    ) => TolvaClipper.ClipAll([.. lands], [.. enclaves], ClipType.Difference);

    static Mesh MakeTop(IReadOnlyList<Vector2[]> surfaces, IReadOnlyList<Vector2[]> edges)
    {
        var (corners, triangles) = (new List<Corner>(), new List<int>());
        foreach (var surface in surfaces)
            AddSurface(corners, triangles, surface);
        foreach (var ring in edges)
        {
            var first = corners.Count;
            var width = Math.Clamp(Bounds.Of(ring).Size.Length() / SmallLand, ThinnestEdge, 1);
            for (var i = 0; i < ring.Length; i++)
                AddEdge(corners, ring, i, width);
            AddStrip(triangles, first, (corners.Count - first) / 2);
        }
        return ToMesh(corners, triangles);
    }

    /// <summary>Across the edge at a corner of the land. A sharp one is cut off, or it would be a spike.</summary>
    static void AddEdge(List<Corner> corners, Vector2[] ring, int at, float width)
    {
        var place = ring[at].WithZ(0);
        ReadOnlySpan<Vector2> way =
        [
            ring[(at + ring.Length - 1) % ring.Length],
            ring[at],
            ring[(at + 1) % ring.Length],
        ];
        var across = DrawListExtensions.GetMiter(way, 1, isClosed: false);
        if (across.Length() < LongestMiter)
            Add(across);
        else
        {
            Add(DrawListExtensions.GetMiter(way[..2], 1, isClosed: false));
            Add(DrawListExtensions.GetMiter(way[1..], 0, isClosed: false));
        }

        void Add(Vector2 side)
        {
            corners.Add(new(place, side * width, Vector3.UnitZ));
            corners.Add(new(place, -side * width, Vector3.UnitZ));
        }
    }

    /// <summary>Long edges are halved until the surface can follow a ball; both triangles at an edge halve it alike.</summary>
    static void AddSurface(List<Corner> corners, List<int> triangles, Vector2[] surface)
    {
        var known = new Dictionary<Vector2, int>();
        var indices = Triangulator.Triangulate(surface);
        for (var i = 0; i < indices.Length; i += 3)
            Add(surface[indices[i]], surface[indices[i + 1]], surface[indices[i + 2]]);

        void Add(Vector2 a, Vector2 b, Vector2 c)
        {
            var (ab, bc, ca) = (
                Vector2.DistanceSquared(a, b),
                Vector2.DistanceSquared(b, c),
                Vector2.DistanceSquared(c, a)
            );
            var longest = Math.Max(ab, Math.Max(bc, ca));
            if (longest > LongestEdge * LongestEdge)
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
            if (known.TryAdd(point, corners.Count))
                corners.Add(new(point.WithZ(0), Vector2.Zero, -Vector3.UnitZ));
            return known[point];
        }
    }

    /// <summary>The same for an outline, which would otherwise cut through the ball.</summary>
    static Vector2[] WithHalvedEdges(Vector2[] ring) =>
        [.. ring.SelectMany((point, i) => Halve(point, ring[(i + 1) % ring.Length]))];

    static IEnumerable<Vector2> Halve(Vector2 from, Vector2 to)
    {
        if (Vector2.DistanceSquared(from, to) <= LongestEdge * LongestEdge)
            return [from];
        var middle = (from + to) / 2;
        return Halve(from, middle).Concat(Halve(middle, to));
    }

    static Mesh MakeSide(IReadOnlyList<Vector2[]> edges)
    {
        var (corners, triangles) = (new List<Corner>(), new List<int>());
        foreach (var ring in edges)
        {
            AddStrip(triangles, corners.Count, ring.Length);
            foreach (var point in ring)
            {
                corners.Add(new(point.WithZ(0), Vector2.Zero, -Vector3.UnitZ));
                corners.Add(new(point.WithZ(1), Vector2.UnitY, -Vector3.UnitZ));
            }
        }
        return ToMesh(corners, triangles);
    }

    /// <summary>Around a ring of pairs of corners.</summary>
    static void AddStrip(List<int> triangles, int first, int points)
    {
        for (var i = 0; i < points; i++)
        {
            var (here, next) = (first + i * 2, first + (i + 1) % points * 2);
            triangles.AddRange([here, here + 1, next, next, here + 1, next + 1]);
        }
    }

    static Mesh ToMesh(List<Corner> corners, List<int> triangles)
    {
        var mesh = new Mesh();
        mesh.Set(
            [.. corners.Select(corner => corner.Place)],
            [.. triangles],
            uvs: [.. corners.Select(corner => corner.Mark)],
            normals: [.. corners.Select(corner => corner.Normal)]
        );
        return mesh;
    }

    readonly record struct Corner(Vector3 Place, Vector2 Mark, Vector3 Normal);
}
