using Tolva2.Geometry;

namespace Tolva2.Skins;

/// <summary>
/// Collects soft surfaces. They are given in the units of the pictures of a skin, with y running down and z away from the viewer,
/// and end up about the middle of a cube that is one unit wide.
/// </summary>
sealed class ClayMesh
{
    static readonly Vector3 Middle = new(50, 50, 0);

    /// <summary>Longer edges are bent to the surface.</summary>
    const float LongestEdge = 3.6f;

    /// <summary>An edge that is cut this often is as good as upright.</summary>
    const int MostCuts = 18;
    const float Nearby = 0.3f;

    readonly List<Vector3> _vertices = [];
    readonly List<Vector3> _normals = [];
    readonly List<Colour> _colours = [];
    readonly List<int> _triangles = [];
    readonly Dictionary<Vector2, int> _known = [];
    readonly Dictionary<Vector2, Vector3> _bent = [];

    /// <summary>How many coats of paint were put on; each lies a little above those before.</summary>
    public int Coats { get; set; }

    /// <summary>About the upright axis, in degrees.</summary>
    public float Turn { get; set; }

    public Mesh ToMesh()
    {
        var mesh = new Mesh();
        mesh.Set([.. _vertices], [.. _triangles], normals: [.. _normals], colours: [.. _colours]);
        return mesh;
    }

    /// <summary>Bends a flat shape to a surface, and lifts it a little off.</summary>
    public void AddSheet(
        List<Vector2[]> pieces,
        Func<Vector2, Vector3> surface,
        Colour colour,
        float lift = 0,
        bool isBehind = false
    )
    {
        _known.Clear();
        _bent.Clear();
        foreach (var piece in pieces)
        {
            var corners = Triangulator.Triangulate(piece);
            for (var i = 0; i < corners.Length; i += 3)
                Bend(piece[corners[i]], piece[corners[i + 1]], piece[corners[i + 2]], MostCuts);
        }

        void Bend(Vector2 a, Vector2 b, Vector2 c, int cuts)
        {
            var (ab, bc, ca) = (Length(a, b), Length(b, c), Length(c, a));
            var longest = Math.Max(ab, Math.Max(bc, ca));
            if (longest <= LongestEdge || cuts == 0)
                _triangles.AddRange([IndexOf(a), IndexOf(b), IndexOf(c)]);
            else if (longest == ab)
                Halve(a, b, c);
            else if (longest == bc)
                Halve(b, c, a);
            else
                Halve(c, a, b);

            void Halve(Vector2 from, Vector2 to, Vector2 other)
            {
                var middle = (from + to) / 2;
                Bend(from, middle, other, cuts - 1);
                Bend(middle, to, other, cuts - 1);
            }
        }

        float Length(Vector2 from, Vector2 to) => Vector3.Distance(Bent(from), Bent(to));

        Vector3 Bent(Vector2 place)
        {
            if (!_bent.TryGetValue(place, out var bent))
                _bent[place] = bent = surface(place);
            return bent;
        }

        int IndexOf(Vector2 place)
        {
            if (_known.TryGetValue(place, out var index))
                return index;
            var normal = Vector3.Cross(
                surface(place + new Vector2(Nearby, 0)) - surface(place - new Vector2(Nearby, 0)),
                surface(place + new Vector2(0, Nearby)) - surface(place - new Vector2(0, Nearby))
            );
            normal = normal == default ? -Vector3.UnitZ : Vector3.Normalize(normal);
            if (normal.Z > 0 != isBehind)
                normal = -normal;
            return _known[place] = Add(Bent(place) + normal * lift, normal, colour);
        }
    }

    /// <summary>A closed skin over rings of equal size, the first and the last of which are its ends.</summary>
    /// <param name="colours">Of each ring; the last one holds for the rest.</param>
    public void AddRings(Vector3[][] rings, params ReadOnlySpan<Colour> colours)
    {
        var (first, count, last) = (_vertices.Count, rings[0].Length, rings.Length - 1);
        var side = SideOf(rings);
        for (var i = 0; i <= last; i++)
        {
            var (before, after) = (rings[Math.Max(i - 1, 0)], rings[Math.Min(i + 1, last)]);
            var isPoint = Vector3.DistanceSquared(rings[i][0], rings[i][count / 2]) < 0.01f;
            var inner = MiddleOf(rings[Math.Clamp(i, Math.Min(3, last), Math.Max(last - 3, 0))]);
            for (var k = 0; k < count; k++)
            {
                var normal = isPoint
                    ? MiddleOf(rings[i]) - inner
                    : Vector3.Cross(AroundAt(rings[i], k), after[k] - before[k]) * side;
                normal = normal == default ? -Vector3.UnitZ : Vector3.Normalize(normal);
                Add(rings[i][k], normal, colours[Math.Min(i, colours.Length - 1)]);
            }
        }
        for (var i = 0; i + 1 < rings.Length; i++)
        for (var k = 0; k < count; k++)
        {
            var (here, next) = (first + i * count + k, first + i * count + (k + 1) % count);
            _triangles.AddRange([here, next, here + count, next, next + count, here + count]);
        }
    }

    /// <summary>1 if the rings run so that their normals look outwards, otherwise -1; the fullest part of them tells.</summary>
    static float SideOf(Vector3[][] rings)
    {
        var sum = 0f;
        for (var i = 1; i < rings.Length; i++)
            sum += Vector3.Dot(
                Vector3.Cross(AroundAt(rings[i], 0), rings[i][0] - rings[i - 1][0]),
                rings[i][0] - MiddleOf(rings[i])
            );
        return MathF.Sign(sum);
    }

    static Vector3 AroundAt(Vector3[] ring, int index) =>
        ring[(index + 1) % ring.Length] - ring[(index + ring.Length - 1) % ring.Length];

    static Vector3 MiddleOf(Vector3[] ring) => (ring[0] + ring[ring.Length / 2]) / 2;

    int Add(Vector3 place, Vector3 normal, Colour colour)
    {
        var turn = Matrix4x4.CreateRotationY(-Turn / Maths.DegreesPerRadian);
        var scale = new Vector3(1, -1, 1) / SkinPictures.CubeWidth;
        _vertices.Add(Vector3.Transform((place - Middle) * scale, turn));
        _normals.Add(Vector3.TransformNormal(normal * new Vector3(1, -1, 1), turn));
        _colours.Add(colour);
        return _vertices.Count - 1;
    }
}
