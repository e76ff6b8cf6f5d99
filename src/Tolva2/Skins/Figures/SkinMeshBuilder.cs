using Tolva2.Geometry;

namespace Tolva2.Skins;

/// <summary>
/// Builds a mesh from rounded surfaces. They are given in the coordinates of skin pictures, with y pointing down and z away from
/// the viewer. In the mesh, the middle of the character's cube is the origin, and the cube is one unit wide.
/// </summary>
sealed class SkinMeshBuilder
{
    static readonly Vector3 Middle = new(50, 50, 0);

    /// <summary>Longer edges of triangles are split even if the surface below them seems to be flat.</summary>
    const float MaxEdgeLength = 9;

    /// <summary>Longer edges are split if the surface is slightly curved.</summary>
    const float MaxCurvedEdgeLength = 3.2f;

    /// <summary>Shorter edges are never split.</summary>
    const float MinEdgeLength = 1.6f;

    /// <summary>How far the middle of a long edge may be from a slightly curved surface.</summary>
    const float MaxBend = 0.07f;

    /// <summary>How far the middle of a short edge may be from the surface, where it bends sharply at the edge of a shape.</summary>
    const float MaxSharpBend = 0.5f;

    /// <summary>How often a triangle can be split. On a vertical surface, edges stay long however often they are split.</summary>
    const int MaxSplits = 18;

    /// <summary>
    /// Offset from a point to a neighbour that shows where the surface faces. It is diagonal, because along the edges of the face,
    /// the surface has the same depth everywhere.
    /// </summary>
    static readonly Vector2 NormalSample = new(0.25f);

    const int PointsInTube = 14;
    const int PointsInDisc = 32;

    /// <summary>Directions in which the edge of a disc faces, from its back (below 0) to its front (90), in degrees.</summary>
    static readonly float[] DiscEdgeProfile = [-40, 0, 20, 40, 60, 75, 90];

    /// <summary>Radii of the rings that round off the end of a tube, from its tip, as fractions of the tube's radius.</summary>
    static readonly float[] TubeEndProfile = [0.02f, 0.45f, 0.75f, 0.95f];

    readonly List<Vector3> _vertices = [];
    readonly List<Vector3> _normals = [];
    readonly List<uint> _colours = [];
    readonly List<int> _triangles = [];
    readonly Dictionary<Vector2, int> _vertexIndices = [];
    readonly Dictionary<Vector2, Vector3> _surfacePoints = [];

    /// <summary>How many layers of paint were added so far. Each layer lies slightly above the last one.</summary>
    public int PaintLayerCount { get; set; }

    /// <summary>Rotation about the vertical axis, in degrees, of everything that is added from now on.</summary>
    public float YawDegrees { get; set; }

    public Mesh ToMesh()
    {
        var mesh = new Mesh();
        mesh.Set([.. _vertices], [.. _triangles], normals: [.. _normals], colours: [.. _colours]);
        return mesh;
    }

    /// <summary>
    /// Adds a flat shape that is bent to follow a surface. The shape consists of pieces, which are polygons without holes. The
    /// offset is its distance from the surface.
    /// </summary>
    public void AddShapeOnSurface(
        List<Vector2[]> pieces,
        Func<Vector2, Vector3> surface,
        Colour colour,
        float offset = 0,
        bool facesBack = false
    )
    {
        _vertexIndices.Clear();
        _surfacePoints.Clear();
        foreach (var piece in pieces)
        {
            var corners = Triangulator.Triangulate(piece);
            for (var i = 0; i < corners.Length; i += 3)
                AddSubdividedTriangle(
                    piece[corners[i]],
                    piece[corners[i + 1]],
                    piece[corners[i + 2]],
                    MaxSplits
                );
        }

        void AddSubdividedTriangle(Vector2 a, Vector2 b, Vector2 c, int splitsLeft)
        {
            var (ab, bc, ca) = (GetSplitLength(a, b), GetSplitLength(b, c), GetSplitLength(c, a));
            var longest = Math.Max(ab, Math.Max(bc, ca));
            if (longest == 0 || splitsLeft == 0)
                _triangles.AddRange([IndexOf(a), IndexOf(b), IndexOf(c)]);
            else if (longest == ab)
                SplitEdge(a, b, c);
            else if (longest == bc)
                SplitEdge(b, c, a);
            else
                SplitEdge(c, a, b);

            void SplitEdge(Vector2 from, Vector2 to, Vector2 oppositeCorner)
            {
                var middle = (from + to) / 2;
                AddSubdividedTriangle(from, middle, oppositeCorner, splitsLeft - 1);
                AddSubdividedTriangle(middle, to, oppositeCorner, splitsLeft - 1);
            }
        }

        // Returns the length of an edge that must be split, or 0. Triangles on both sides of an edge get the same answer, so
        // that there are no gaps between them.
        float GetSplitLength(Vector2 from, Vector2 to)
        {
            var (start, end) = (GetSurfacePoint(from), GetSurfacePoint(to));
            var length = Vector3.Distance(start, end);
            if (length > MaxEdgeLength)
                return length;
            if (length <= MinEdgeLength)
                return 0;
            var bend = Vector3.Distance(GetSurfacePoint((from + to) / 2), (start + end) / 2);
            var isSplit = bend > (length > MaxCurvedEdgeLength ? MaxBend : MaxSharpBend);
            return isSplit ? length : 0;
        }

        Vector3 GetSurfacePoint(Vector2 position)
        {
            if (!_surfacePoints.TryGetValue(position, out var bent))
                _surfacePoints[position] = bent = surface(position);
            return bent;
        }

        int IndexOf(Vector2 position)
        {
            if (_vertexIndices.TryGetValue(position, out var index))
                return index;
            var (falling, rising) = (NormalSample, NormalSample * new Vector2(-1, 1));
            var normal = Vector3.Cross(
                surface(position + falling) - surface(position - falling),
                surface(position + rising) - surface(position - rising)
            );
            normal = normal == default ? Vector3.UnitZ : Vector3.Normalize(normal);
            if (!facesBack)
                normal = -normal;
            return _vertexIndices[position] = Add(
                GetSurfacePoint(position) + normal * offset,
                normal,
                colour
            );
        }
    }

    public void AddEllipsoid(Vector3 middle, Vector3 radii, Colour colour, int ringCount)
    {
        var points = 2 * ringCount;
        var ball = new Vector3[ringCount + 1][];
        for (var i = 0; i <= ringCount; i++)
        {
            var across = Maths.Direction(Maths.Lerp(-89.9f, 89.9f, i / (float)ringCount));
            ball[i] = new Vector3[points];
            for (var k = 0; k < points; k++)
            {
                var around = Maths.Direction(k * 360f / points) * across.X;
                ball[i][k] = middle + new Vector3(around, across.Y) * radii;
            }
        }
        AddClosedSurface(ball, colour);
    }

    /// <summary>Adds an oval disc with a rounded edge. Its front is flat, and lies at the depth of its middle.</summary>
    public void AddDisc(Vector3 middle, Vector2 radii, float thickness, Colour colour)
    {
        var rings = new Vector3[DiscEdgeProfile.Length + 1][];
        for (var i = 0; i < rings.Length; i++)
        {
            var isEdge = i < DiscEdgeProfile.Length;
            var edge = isEdge ? Maths.Direction(DiscEdgeProfile[i]) : Vector2.UnitY;
            var size = isEdge ? radii - new Vector2(thickness * (1 - edge.X)) : Vector2.Zero;
            rings[i] = new Vector3[PointsInDisc];
            for (var k = 0; k < PointsInDisc; k++)
                rings[i][k] =
                    middle
                    + (Maths.Direction(k * 360f / PointsInDisc) * size).WithZ(
                        thickness * (1 - edge.Y)
                    );
        }
        AddClosedSurface(rings, colour);
    }

    /// <summary>Adds a tube with rounded ends.</summary>
    public void AddTube(Vector3[] path, float radius, Colour colour)
    {
        var rings = new List<(Vector3, float)>();
        var (first, last) = (path[0] - path[1], path[^1] - path[^2]);
        foreach (var size in TubeEndProfile)
            rings.Add(MakeEndRing(path[0], first, size));
        foreach (var middle in path)
            rings.Add((middle, radius));
        foreach (var size in TubeEndProfile.Reverse())
            rings.Add(MakeEndRing(path[^1], last, size));
        AddTaperedTube(rings, colour);

        (Vector3, float) MakeEndRing(Vector3 middle, Vector3 outward, float radiusFraction) =>
            (
                middle
                    + Vector3.Normalize(outward)
                        * radius
                        * MathF.Sqrt(1 - radiusFraction * radiusFraction),
                radius * radiusFraction
            );
    }

    /// <summary>Adds a tube whose radius can change along the path.</summary>
    public void AddTaperedTube(List<(Vector3 Middle, float Radius)> path, Colour colour)
    {
        var rings = new Vector3[path.Count][];
        var across = Vector3.UnitZ;
        for (var i = 0; i < rings.Length; i++)
        {
            var (middle, radius) = path[i];
            var along = Vector3.Normalize(
                path[Math.Min(i + 1, rings.Length - 1)].Middle - path[Math.Max(i - 1, 0)].Middle
            );
            // Keeps each ring aligned with the last one, so that the tube is not twisted.
            across -= along * Vector3.Dot(across, along);
            across = Vector3.Normalize(
                across.LengthSquared() > 0.01f ? across : Vector3.Cross(along, Vector3.UnitX)
            );
            var upwards = Vector3.Cross(along, across);
            rings[i] = new Vector3[PointsInTube];
            for (var k = 0; k < PointsInTube; k++)
            {
                var around = Maths.Direction(k * 360f / PointsInTube) * radius;
                rings[i][k] = middle + across * around.X + upwards * around.Y;
            }
        }
        AddClosedSurface(rings, colour);
    }

    /// <summary>
    /// Adds a surface that connects rings, which must all have the same number of points. The surface is closed if the first and
    /// the last ring are single points or the same ring.
    /// </summary>
    /// <param name="ringColours">Colour of each ring. The last colour is used for all further rings.</param>
    public void AddClosedSurface(Vector3[][] rings, params ReadOnlySpan<Colour> ringColours)
    {
        var (first, count, last) = (_vertices.Count, rings[0].Length, rings.Length - 1);
        var side = GetNormalSign(rings);
        for (var i = 0; i <= last; i++)
        {
            var (before, after) = (rings[Math.Max(i - 1, 0)], rings[Math.Min(i + 1, last)]);
            var isPoint = Vector3.DistanceSquared(rings[i][0], rings[i][count / 2]) < 0.01f;
            var inner = GetRingCentre(
                rings[Math.Clamp(i, Math.Min(3, last), Math.Max(last - 3, 0))]
            );
            for (var k = 0; k < count; k++)
            {
                var normal = isPoint
                    ? GetRingCentre(rings[i]) - inner
                    : Vector3.Cross(GetRingTangent(rings[i], k), after[k] - before[k]) * side;
                normal = normal == default ? -Vector3.UnitZ : Vector3.Normalize(normal);
                Add(rings[i][k], normal, ringColours[Math.Min(i, ringColours.Length - 1)]);
            }
        }
        for (var i = 0; i + 1 < rings.Length; i++)
        for (var k = 0; k < count; k++)
        {
            var (here, next) = (first + i * count + k, first + i * count + (k + 1) % count);
            _triangles.AddRange([here, next, here + count, next, next + count, here + count]);
        }
    }

    /// <summary>Returns 1 if the normals calculated from these rings point outwards, or -1 if they must be reversed.</summary>
    static float GetNormalSign(Vector3[][] rings)
    {
        var sum = 0f;
        for (var i = 1; i < rings.Length; i++)
            sum += Vector3.Dot(
                Vector3.Cross(GetRingTangent(rings[i], 0), rings[i][0] - rings[i - 1][0]),
                rings[i][0] - GetRingCentre(rings[i])
            );
        return MathF.Sign(sum);
    }

    static Vector3 GetRingTangent(Vector3[] ring, int index) =>
        ring[(index + 1) % ring.Length] - ring[(index + ring.Length - 1) % ring.Length];

    static Vector3 GetRingCentre(Vector3[] ring) => (ring[0] + ring[ring.Length / 2]) / 2;

    int Add(Vector3 position, Vector3 normal, Colour colour)
    {
        var turn = Matrix4x4.CreateRotationY(-YawDegrees / Maths.DegreesPerRadian);
        var scale = new Vector3(1, -1, 1) / SkinPictures.CubeWidth;
        _vertices.Add(Vector3.Transform((position - Middle) * scale, turn));
        _normals.Add(Vector3.TransformNormal(normal * new Vector3(1, -1, 1), turn));
        _colours.Add(colour.ToRgba());
        return _vertices.Count - 1;
    }
}
