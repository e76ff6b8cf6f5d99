using Clipper2Lib;
using Tolva2.Geometry;

namespace Tolva2.WorldUi;

/// <summary>Makes the meshes of a <see cref="CountryShape"/>, which describes them.</summary>
static class CountryMeshes
{
    const float MaxEdgeLength = 40;

    /// <summary>Largest turn of a border between two of its vertices, in degrees. Sharper corners are rounded.</summary>
    const float MaxTurn = 30;

    /// <summary>Width of the beach along coasts, as a multiple of the border's width.</summary>
    const float BeachWidth = 4;

    /// <summary>Width of the widest straits and inlets that the light around a marked country crosses, in world units.</summary>
    const float MaxGapInLight = 18;

    /// <summary>Width of the widest gaps that the light of a small country crosses, as a fraction of the country's diagonal.</summary>
    const float LightGapPerDiagonal = 0.08f;

    /// <summary>Diagonal of the smallest island with such a light, as a fraction of that of the largest piece of land.</summary>
    const float MinIslandWithLight = 0.12f;

    /// <summary>Width of the light on the landward side of its line, as a fraction of that on the other side.</summary>
    const float InnerLightWidth = 0.15f;

    /// <param name="rings">The outlines of all land in the same order, then those of the enclaves.</param>
    public static Mesh MakeTopMesh(
        IReadOnlyList<Vector2[]> landOutlines,
        IReadOnlyList<Vector2[]> enclaveOutlines,
        IReadOnlyList<LandOutline> rings
    )
    {
        var (corners, triangles) = (new List<Vertex>(), new List<int>());
        // The mainland comes last. When it is raised, it covers low islands behind it with their borders.
        for (var i = landOutlines.Count - 1; i >= 0; i--)
        {
            foreach (var surface in CutOutEnclaves(landOutlines[i], enclaveOutlines))
                AddPolygon(corners, triangles, surface, rings[i].GetTopDepth(rings[0]));
            AddCoastAndBorder(rings[i]);
        }
        foreach (var enclave in rings.Skip(landOutlines.Count))
            AddCoastAndBorder(enclave);
        return ToMesh(corners, triangles);

        void AddCoastAndBorder(LandOutline ring)
        {
            AddBeach(
                corners,
                triangles,
                ring,
                ring.GetBorderWidth(rings[0]),
                ring.GetTopDepth(rings[0])
            );
            AddBorder(corners, triangles, ring, rings[0]);
        }
    }

    public static Mesh MakeBorderMesh(IReadOnlyList<LandOutline> outlines)
    {
        var (corners, triangles) = (new List<Vertex>(), new List<int>());
        foreach (var ring in outlines)
            AddBorder(corners, triangles, ring, outlines[0]);
        return ToMesh(corners, triangles);
    }

    /// <summary>
    /// Makes a band that follows the coast only roughly: straight past narrow inlets, and once around islands that lie close together.
    /// </summary>
    /// <param name="foreignLands">Outlines of land that the band does not enclose.</param>
    public static Mesh MakeLightMesh(
        IReadOnlyList<LandOutline> lands,
        IEnumerable<Vector2[]> foreignLands
    )
    {
        Vector2[][] outlines = [.. lands.Select(static land => land.Points)];
        var diagonal = Bounds.Of([.. outlines.SelectMany(static land => land)]).Size.Length();
        var rings = TolvaClipper.JoinAcrossGaps(
            outlines,
            [.. foreignLands],
            Math.Min(MaxGapInLight, diagonal * LightGapPerDiagonal)
        );
        (Vector2[], float)[] depths =
        [
            .. lands.Select(land => (land.Points, land.GetTopDepth(lands[0]))),
        ];
        var minDiagonal = rings.Max(GetDiagonal) * MinIslandWithLight;
        var (vertices, triangles) = (new List<Vertex>(), new List<int>());
        foreach (var ring in rings.Where(ring => GetDiagonal(ring) >= minDiagonal))
        {
            var first = vertices.Count;
            for (var i = 0; i < ring.Length; i++)
                AddBandVertices(
                    vertices,
                    ring,
                    i,
                    (InnerLightWidth, 1),
                    Vector3.UnitZ,
                    GetDepthAt(ring[i], depths)
                );
            AddClosedTriangleStrip(triangles, first, (vertices.Count - first) / 2);
        }
        return ToMesh(vertices, triangles);

        static float GetDiagonal(Vector2[] ring) => Bounds.Of(ring).Size.Length();
    }

    /// <summary>Returns how deep the tops of the lands around a place lie. Between two lands, the depth changes gradually.</summary>
    static float GetDepthAt(Vector2 place, (Vector2[] Points, float Depth)[] lands)
    {
        var (sum, weights) = (0f, 0f);
        foreach (var (points, depth) in lands)
        {
            var distanceSquared = float.PositiveInfinity;
            foreach (var point in points)
                distanceSquared = Math.Min(distanceSquared, Vector2.DistanceSquared(point, place));
            var weight = 1 / ((1 + distanceSquared) * (1 + distanceSquared));
            sum += weight * depth;
            weights += weight;
        }
        return sum / weights;
    }

    public static Mesh MakeSideMesh(IReadOnlyList<LandOutline> outlines, LandOutline mainland)
    {
        var (corners, triangles) = (new List<Vertex>(), new List<int>());
        foreach (var land in outlines)
        {
            AddClosedTriangleStrip(triangles, corners.Count, land.Points.Length);
            var depth = land.GetTopDepth(mainland);
            foreach (var point in land.Points)
            {
                corners.Add(new(point.WithZ(depth), Vector2.Zero, -Vector3.UnitZ));
                corners.Add(new(point.WithZ(1), Vector2.UnitY, -Vector3.UnitZ));
            }
        }
        return ToMesh(corners, triangles);
    }

    /// <summary>Adds points to the long edges of an outline, so that it can be bent around a globe.</summary>
    public static LandOutline SplitLongEdges(LandOutline land)
    {
        var (points, isCoast) = (new List<Vector2>(), new List<bool>());
        for (var i = 0; i < land.Points.Length; i++)
        {
            points.AddRange(
                SplitIntoShortEdges(land.Points[i], land.Points[(i + 1) % land.Points.Length])
            );
            while (isCoast.Count < points.Count)
                isCoast.Add(land.IsCoast[i]);
        }
        return new([.. points], [.. isCoast]);
    }

    static IReadOnlyList<Vector2[]> CutOutEnclaves(
        Vector2[] landOutline,
        IReadOnlyList<Vector2[]> enclaveOutlines
    ) =>
        enclaveOutlines.Count == 0
            ? [landOutline]
            : TolvaClipper.ClipAll([landOutline], [.. enclaveOutlines], ClipType.Difference);

    static void AddBorder(
        List<Vertex> vertices,
        List<int> triangles,
        LandOutline land,
        LandOutline mainland
    )
    {
        var (width, depth) = (land.GetBorderWidth(mainland), land.GetTopDepth(mainland));
        var first = vertices.Count;
        for (var i = 0; i < land.Points.Length; i++)
            AddBorderVertices(vertices, land, i, width, depth);
        AddClosedTriangleStrip(triangles, first, (vertices.Count - first) / 2);
    }

    /// <summary>Adds a strip that reaches inland from each coast.</summary>
    static void AddBeach(
        List<Vertex> vertices,
        List<int> triangles,
        LandOutline land,
        float borderWidth,
        float depth
    )
    {
        var (points, isCoast) = land;
        var width = BeachWidth * borderWidth;
        if (MathUtils.GetSignedArea(points) < 0)
            width = -width;
        for (var i = 0; i < points.Length; i++)
        {
            var next = (i + 1) % points.Length;
            if (!isCoast[i] && !isCoast[next])
                continue;
            var first = vertices.Count;
            triangles.AddRange([first, first + 1, first + 2, first + 2, first + 1, first + 3]);
            AddPair(i);
            AddPair(next);

            void AddPair(int index)
            {
                // Where a border meets the coast, the beaches of both countries end at right angles to the coast.
                var inland = isCoast[index]
                    ? DrawListExtensions.GetMiter(points, index, isClosed: true)
                    : DrawListExtensions.GetMiter([points[i], points[next]], 0, isClosed: false);
                var place = points[index].WithZ(depth);
                vertices.Add(new(place, Vector2.Zero, Vector3.UnitX));
                vertices.Add(new(place, inland * width, Vector3.UnitX));
            }
        }
    }

    /// <summary>
    /// Adds border vertices for one point of an outline. Rounds sharp corners, because they would look like spikes.
    /// </summary>
    static void AddBorderVertices(
        List<Vertex> vertices,
        LandOutline land,
        int pointIndex,
        float borderWidth,
        float depth
    )
    {
        var normal = land.IsCoast[pointIndex] ? Vector3.UnitZ + Vector3.UnitX : Vector3.UnitZ;
        AddBandVertices(
            vertices,
            land.Points,
            pointIndex,
            (borderWidth, borderWidth),
            normal,
            depth
        );
    }

    /// <param name="widths">How far the band reaches to the left and right of the outline.</param>
    static void AddBandVertices(
        List<Vertex> vertices,
        Vector2[] outline,
        int pointIndex,
        (float Left, float Right) widths,
        Vector3 normal,
        float depth
    )
    {
        var place = outline[pointIndex].WithZ(depth);
        ReadOnlySpan<Vector2> way =
        [
            outline[(pointIndex + outline.Length - 1) % outline.Length],
            outline[pointIndex],
            outline[(pointIndex + 1) % outline.Length],
        ];
        var start = DrawListExtensions.GetMiter(way[..2], 1, isClosed: false);
        var end = DrawListExtensions.GetMiter(way[1..], 0, isClosed: false);
        var turn = Maths.SignedAngleInDegrees(start, end);
        var steps = (int)(MathF.Abs(turn) / MaxTurn);
        if (steps == 0)
            Add(DrawListExtensions.GetMiter(way, 1, isClosed: false));
        else
            for (var i = 0; i <= steps; i++)
                Add(start.Rotated(turn * i / steps));

        void Add(Vector2 side)
        {
            vertices.Add(new(place, side * widths.Left, normal));
            vertices.Add(new(place, -side * widths.Right, normal));
        }
    }

    /// <summary>
    /// Adds a polygon, with triangles that are small enough to be bent around a globe. Long edges are halved in the same way for
    /// both triangles at the edge, so that no gaps appear.
    /// </summary>
    static void AddPolygon(
        List<Vertex> vertices,
        List<int> triangles,
        Vector2[] polygon,
        float depth
    )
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
                vertices.Add(new(point.WithZ(depth), Vector2.Zero, -Vector3.UnitZ));
            return known[point];
        }
    }

    static IEnumerable<Vector2> SplitIntoShortEdges(Vector2 start, Vector2 end)
    {
        if (Vector2.DistanceSquared(start, end) <= MaxEdgeLength * MaxEdgeLength)
            return [start];
        var middle = (start + end) / 2;
        return SplitIntoShortEdges(start, middle).Concat(SplitIntoShortEdges(middle, end));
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
            [.. vertices.Select(corner => corner.Position)],
            [.. triangles],
            uvs: [.. vertices.Select(corner => corner.Uv)],
            normals: [.. vertices.Select(corner => corner.Normal)]
        );
        return mesh;
    }

    readonly record struct Vertex(Vector3 Position, Vector2 Uv, Vector3 Normal);
}
