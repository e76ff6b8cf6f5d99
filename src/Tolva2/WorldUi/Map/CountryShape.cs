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

    /// <summary>Largest turn of a border between two of its vertices, in degrees. Sharper corners are rounded.</summary>
    const float MaxTurn = 30;

    /// <summary>
    /// Land with a shorter diagonal has a thinner border, or else groups of small islands would look all white.
    /// </summary>
    const float SmallLandDiagonal = 40;

    /// <summary>Border width of the smallest islands, as a fraction of the usual width.</summary>
    const float MinEdgeWidth = 0.4f;

    /// <summary>Width of the beach along coasts, as a multiple of the border's width.</summary>
    const float BeachWidth = 4;

    /// <summary>Islands with a shorter diagonal are lower, or else they would look like pegs.</summary>
    public const float LowLandDiagonal = 22;

    /// <summary>Height of the lowest islands, as a fraction of the usual height.</summary>
    const float MinLandHeight = 0.2f;

    /// <summary>
    /// Islands with a shorter diagonal beside a mainland are lower and have thinner borders, or else many close together would look like
    /// stacked crates.
    /// </summary>
    const float SideIslandDiagonal = 100;
    const float SideIslandFactor = 0.5f;

    /// <summary>Width of the smallest picture for which <see cref="GetRoomForPicture"/> finds room, in world units.</summary>
    const float MinPictureWidth = 3;
    const float PictureShrinkage = 0.85f;

    /// <summary>Free land north of such a picture, as a multiple of its width, and the most that is needed, in world units.</summary>
    const float PictureMargin = 0.3f;
    const float MaxPictureMargin = 6.5f;

    /// <summary>How many times <see cref="Touches"/> divides the width and height of an area to check it.</summary>
    const int AreaChecks = 6;

    static readonly Lazy<IReadOnlyList<CountryShape>> Countries = new(() =>
        [.. WorldAssets.Countries.Select(Make)]
    );

    readonly IReadOnlyList<Vector2[]> _enclaves;

    /// <summary>All islands that are lower than other land, with their heights as fractions of the usual height.</summary>
    readonly (Vector2[] Outline, Bounds Bounds, float Height)[] _lowIslands;

    public CountryShape(IReadOnlyList<LandOutline> lands, IReadOnlyList<Vector2[]> enclaveOutlines)
    {
        Vector2[][] landOutlines = [.. lands.Select(land => land.Points)];
        (Lands, _enclaves) = (landOutlines, enclaveOutlines);
        Bounds = Bounds.Of([.. landOutlines.SelectMany(land => land)]);
        MainlandBounds = Bounds.Of(landOutlines[0]);
        IReadOnlyList<LandOutline> rings =
        [
            .. lands
                .Concat(enclaveOutlines.Select(land => LandOutline.Make(land, isCoast: false)))
                .Select(SplitLongEdges),
        ];
        _lowIslands =
        [
            .. lands
                .Select(land => (land.Points, Bounds.Of(land.Points), GetHeight(land, lands[0])))
                .Where(static island => island.Item3 < 1),
        ];
        BorderWidth = GetBorderWidth(rings[0], rings[0]);
        TopMesh = MakeTopMesh(landOutlines, enclaveOutlines, rings);
        BorderMesh = MakeBorderMesh(rings);
        SideMesh = MakeSideMesh(rings, rings[0]);
        StepMesh = MakeSideMesh([.. rings.Where(HasNeighbours)], rings[0]);
    }

    /// <summary>
    /// The shapes of all countries, in the order of <see cref="WorldAssets.Countries"/>. Do not dispose them: all maps share
    /// them.
    /// </summary>
    public static IReadOnlyList<CountryShape> All => Countries.Value;

    /// <summary>Outlines of all pieces of land.</summary>
    public IReadOnlyList<Vector2[]> Lands { get; }

    public Bounds Bounds { get; }

    /// <summary>Bounds of the largest piece of land.</summary>
    public Bounds MainlandBounds { get; }

    /// <summary>Bounds of all countries together.</summary>
    public static Bounds World { get; } =
        All.Aggregate(Bounds.Empty, (world, shape) => world.With(shape.Bounds));

    /// <summary>
    /// The flat tops of the land, and the triangles of its beach and border. The shader widens both along the UVs. It knows them by
    /// their normals: down for the top, to the side for beaches, up for borders, and half to the side for borders on a coast.
    /// </summary>
    public Mesh TopMesh { get; }

    /// <summary>
    /// The border alone, as in <see cref="TopMesh"/>.
    /// </summary>
    public Mesh BorderMesh { get; }

    /// <summary>Width of the border around the largest piece of land, as a fraction of the usual width.</summary>
    public float BorderWidth { get; }

    /// <summary>The vertical sides of the land, one unit deep. Small islands begin lower, so that all sides end at the sea.</summary>
    public Mesh SideMesh { get; }

    /// <summary>The sides of all land that has neighbours, without islands.</summary>
    public Mesh StepMesh { get; }

    /// <summary>Returns how high the land is at a position, as a fraction of the usual height.</summary>
    public float GetHeightAt(Vector2 position)
    {
        foreach (ref readonly var island in _lowIslands.AsSpan())
            if (
                island.Bounds.Contains(position)
                && MeshUtils.IsPointInside(position, island.Outline)
            )
                return island.Height;
        return 1;
    }

    public bool Contains(Vector2 position) =>
        Bounds.Contains(position)
        && IsInsideAny(Lands, position)
        && !IsInsideAny(_enclaves, position);

    /// <summary>Whether something can stand here, so far from the border that it does not reach beyond the land.</summary>
    /// <param name="distance">How far the land must reach to the north, south, east and west, in world units.</param>
    public bool HasRoom(Vector2 position, float distance) =>
        Contains(position + new Vector2(distance, 0))
        && Contains(position - new Vector2(distance, 0))
        && Contains(position + new Vector2(0, distance))
        && Contains(position - new Vector2(0, distance));

    /// <summary>Whether a part of the land lies in this area.</summary>
    public bool Touches(Bounds area)
    {
        if (!Bounds.Overlaps(area))
            return false;
        for (var x = 0; x <= AreaChecks; x++)
        for (var y = 0; y <= AreaChecks; y++)
            if (Contains(area.Min + area.Size * new Vector2(x, y) / AreaChecks))
                return true;
        return false;
    }

    /// <summary>
    /// Returns how wide a picture can be without touching the coast or the side of a raised neighbour in the north. Returns 0 if there is
    /// hardly any room.
    /// </summary>
    /// <param name="place">The middle of the picture's lower edge.</param>
    /// <param name="maxWidth">Width that is tried first, in world units.</param>
    /// <param name="heightPerWidth">Height of the picture, as a multiple of its width.</param>
    public float GetRoomForPicture(Vector2 place, float maxWidth, float heightPerWidth = 1)
    {
        for (var width = maxWidth; width > MinPictureWidth; width *= PictureShrinkage)
            if (HasRoomForPicture(place, new(width, width * heightPerWidth)))
                return width;
        return 0;
    }

    /// <summary>Returns whether a picture would touch neither the coast nor the side of a raised neighbour in the north.</summary>
    /// <param name="place">The middle of the picture's lower edge.</param>
    public bool HasRoomForPicture(Vector2 place, Vector2 size)
    {
        var margin = Math.Min(size.X * PictureMargin, MaxPictureMargin);
        return ContainsRectangle(
            place - new Vector2(0, margin / 2),
            size + new Vector2(0, 1.5f * margin)
        );
    }

    /// <summary>Checks the corners of a rectangle, and the points between them.</summary>
    bool ContainsRectangle(Vector2 bottom, Vector2 size)
    {
        for (var x = -0.5f; x <= 0.5f; x += 0.5f)
        for (var y = 0f; y <= 1; y += 0.5f)
            if (!Contains(bottom + new Vector2(x, y) * size))
                return false;
        return true;
    }

    public void Dispose()
    {
        TopMesh.Dispose();
        BorderMesh.Dispose();
        SideMesh.Dispose();
        StepMesh.Dispose();
    }

    /// <summary>Makes the shape of a country. Other countries that lie inside it are cut out.</summary>
    static CountryShape Make(WorldV3CountryModel country)
    {
        var isEnclave = WorldAssets.Countries.Any(other => other.Surrounds(country));
        var lands = country.IslandOutlines.Select(OutlineRounding.Round);
        return new(
            [.. isEnclave ? lands.Select(land => LandOutline.Make(land.Points, false)) : lands],
            [
                .. WorldAssets
                    .Countries.Where(country.Surrounds)
                    .SelectMany(other => other.IslandOutlines)
                    .Select(outline => OutlineRounding.Round(outline).Points),
            ]
        );
    }

    static bool IsInsideAny(IReadOnlyList<Vector2[]> outlines, Vector2 position)
    {
        // Not foreach, which would allocate an enumerator. The map asks in each frame.
        for (var i = 0; i < outlines.Count; i++)
            if (MeshUtils.IsPointInside(position, outlines[i]))
                return true;
        return false;
    }

    static IReadOnlyList<Vector2[]> CutOutEnclaves(
        Vector2[] landOutline,
        IReadOnlyList<Vector2[]> enclaveOutlines
    ) =>
        enclaveOutlines.Count == 0
            ? [landOutline]
            : TolvaClipper.ClipAll([landOutline], [.. enclaveOutlines], ClipType.Difference);

    /// <param name="rings">The outlines of all land in the same order, then those of the enclaves.</param>
    static Mesh MakeTopMesh(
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
                AddPolygon(corners, triangles, surface, GetTopDepth(rings[i], rings[0]));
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
                GetBorderWidth(ring, rings[0]),
                GetTopDepth(ring, rings[0])
            );
            AddBorder(corners, triangles, ring, rings[0]);
        }
    }

    static Mesh MakeBorderMesh(IReadOnlyList<LandOutline> outlines)
    {
        var (corners, triangles) = (new List<Vertex>(), new List<int>());
        foreach (var ring in outlines)
            AddBorder(corners, triangles, ring, outlines[0]);
        return ToMesh(corners, triangles);
    }

    static void AddBorder(
        List<Vertex> vertices,
        List<int> triangles,
        LandOutline land,
        LandOutline mainland
    )
    {
        var (width, depth) = (GetBorderWidth(land, mainland), GetTopDepth(land, mainland));
        var first = vertices.Count;
        for (var i = 0; i < land.Points.Length; i++)
            AddBorderVertices(vertices, land, i, width, depth);
        AddClosedTriangleStrip(triangles, first, (vertices.Count - first) / 2);
    }

    /// <summary>Returns the width of the border around some land, as a fraction of the usual width.</summary>
    static float GetBorderWidth(LandOutline land, LandOutline mainland) =>
        Math.Clamp(GetDiagonal(land) / SmallLandDiagonal, MinEdgeWidth, 1)
        * GetIslandFactor(land, mainland);

    /// <summary>Returns how far the top of some land lies below that of a mainland, as a fraction of the usual height.</summary>
    static float GetTopDepth(LandOutline land, LandOutline mainland) =>
        1 - GetHeight(land, mainland);

    /// <summary>Returns how high some land is, as a fraction of the usual height. Land with neighbours is as high as these.</summary>
    static float GetHeight(LandOutline land, LandOutline mainland) =>
        HasNeighbours(land)
            ? 1
            : Math.Clamp(GetDiagonal(land) / LowLandDiagonal, MinLandHeight, 1)
                * GetIslandFactor(land, mainland);

    static bool HasNeighbours(LandOutline land) => land.IsCoast.Contains(false);

    /// <summary>Returns how high an island and how wide its border is, as a fraction of those of a mainland.</summary>
    static float GetIslandFactor(LandOutline land, LandOutline mainland) =>
        land != mainland && land.IsCoast.Contains(true) && GetDiagonal(land) < SideIslandDiagonal
            ? SideIslandFactor
            : 1;

    static float GetDiagonal(LandOutline land) => Bounds.Of(land.Points).Size.Length();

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
        var outline = land.Points;
        var normal = land.IsCoast[pointIndex] ? Vector3.UnitZ + Vector3.UnitX : Vector3.UnitZ;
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
            vertices.Add(new(place, side * borderWidth, normal));
            vertices.Add(new(place, -side * borderWidth, normal));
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

    /// <summary>Adds points to the long edges of an outline, so that it can be bent around a globe.</summary>
    static LandOutline SplitLongEdges(LandOutline land)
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

    static IEnumerable<Vector2> SplitIntoShortEdges(Vector2 start, Vector2 end)
    {
        if (Vector2.DistanceSquared(start, end) <= MaxEdgeLength * MaxEdgeLength)
            return [start];
        var middle = (start + end) / 2;
        return SplitIntoShortEdges(start, middle).Concat(SplitIntoShortEdges(middle, end));
    }

    static Mesh MakeSideMesh(IReadOnlyList<LandOutline> outlines, LandOutline mainland)
    {
        var (corners, triangles) = (new List<Vertex>(), new List<int>());
        foreach (var land in outlines)
        {
            AddClosedTriangleStrip(triangles, corners.Count, land.Points.Length);
            var depth = GetTopDepth(land, mainland);
            foreach (var point in land.Points)
            {
                corners.Add(new(point.WithZ(depth), Vector2.Zero, -Vector3.UnitZ));
                corners.Add(new(point.WithZ(1), Vector2.UnitY, -Vector3.UnitZ));
            }
        }
        return ToMesh(corners, triangles);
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
