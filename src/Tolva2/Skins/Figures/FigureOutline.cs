namespace Tolva2.Skins;

/// <summary>
/// Makes the mesh of an outline: a model that is thicker by the same distance everywhere, with round corners. Its triangles may
/// overlap, because an outline has only one colour.
/// </summary>
sealed class FigureOutline
{
    /// <summary>
    /// Cosine of an angle. If the surface faces in directions at two corners of a triangle that differ by more, it has a sharp
    /// point or edge there. The outline of such a triangle needs round corners, or it would look chopped off.
    /// </summary>
    const float SharpCosine = 0.5f;

    /// <summary>Typical distance between balls on an edge, relative to the width of the outline.</summary>
    const float BallSpacing = 0.8f;
    const int BallRings = 5;

    /// <summary>Vertices that are closer than this are one corner of the model.</summary>
    const float SamePointDistance = 0.0005f;

    readonly Mesh _model;
    readonly float _width;

    /// <summary>For each vertex, the direction in which the surface around it faces on average.</summary>
    readonly Vector3[] _directions;
    readonly List<Vector3> _vertices;
    readonly List<int> _triangles;

    FigureOutline(Mesh model, float width)
    {
        (_model, _width) = (model, width);
        _directions = GetDirections(model);
        _vertices = [.. model.Vertices.Zip(_directions, MoveOutwards)];
        _triangles = [.. model.Triangles];
    }

    /// <summary>Makes the outline of a model.</summary>
    /// <param name="hasSharpCorners">Whether the model has points like ears. Rounding their outline takes many triangles.</param>
    public static Mesh Make(Mesh model, float width, bool hasSharpCorners = true)
    {
        var outline = new FigureOutline(model, width);
        if (hasSharpCorners)
            outline.RoundOffSharpCorners();
        var mesh = new Mesh();
        mesh.Set([.. outline._vertices], [.. outline._triangles]);
        return mesh;
    }

    static Vector3[] GetDirections(Mesh model)
    {
        var sums = new Dictionary<(int, int, int), Vector3>();
        for (var i = 0; i < model.Vertices.Length; i++)
        {
            var corner = GetCell(model.Vertices[i], SamePointDistance);
            sums[corner] = sums.GetValueOrDefault(corner) + model.Normals![i];
        }
        var directions = new Vector3[model.Vertices.Length];
        for (var i = 0; i < directions.Length; i++)
        {
            var sum = sums[GetCell(model.Vertices[i], SamePointDistance)];
            directions[i] =
                sum.LengthSquared() > 0.01f ? Vector3.Normalize(sum) : model.Normals![i];
        }
        return directions;
    }

    static (int, int, int) GetCell(Vector3 point, float size) =>
        (Maths.Round(point.X / size), Maths.Round(point.Y / size), Maths.Round(point.Z / size));

    Vector3 MoveOutwards(Vector3 position, Vector3 direction) => position + direction * _width;

    void RoundOffSharpCorners()
    {
        // Corners that are close together share one ball in their middle.
        var balls = new Dictionary<(int, int, int), (Vector3 Sum, int Count)>();
        for (var i = 0; i < _model.Triangles.Length; i += 3)
        {
            var corners = _model.Triangles.AsSpan(i, 3);
            if (!IsSharp(corners))
                continue;
            AddMovedTriangle(corners);
            foreach (var corner in corners)
            {
                var position = _model.Vertices[corner];
                var cell = GetCell(position, _width * BallSpacing);
                var (sum, count) = balls.GetValueOrDefault(cell);
                balls[cell] = (sum + position, count + 1);
            }
        }
        foreach (var (sum, count) in balls.Values)
            AddBall(sum / count);
    }

    bool IsSharp(ReadOnlySpan<int> corners)
    {
        var (a, b, c) = (_directions[corners[0]], _directions[corners[1]], _directions[corners[2]]);
        return Math.Min(Vector3.Dot(a, b), Math.Min(Vector3.Dot(b, c), Vector3.Dot(c, a)))
            < SharpCosine;
    }

    /// <summary>Adds a triangle of the model, moved outwards as a whole, so that it joins the balls at its corners.</summary>
    void AddMovedTriangle(ReadOnlySpan<int> corners)
    {
        var (a, b, c) = (corners[0], corners[1], corners[2]);
        var (ab, ac) = (
            _model.Vertices[b] - _model.Vertices[a],
            _model.Vertices[c] - _model.Vertices[a]
        );
        var normal = Vector3.Cross(ab, ac);
        // The balls at its corners cover a small triangle. Without it, nothing sticks out where two corners share one ball.
        var isSmall = Math.Max(ab.Length(), ac.Length()) < _width * BallSpacing;
        if (isSmall || normal == default)
            return;
        normal = Vector3.Normalize(normal);
        if (Vector3.Dot(normal, _directions[a] + _directions[b] + _directions[c]) < 0)
            normal = -normal;
        foreach (var corner in corners)
        {
            _triangles.Add(_vertices.Count);
            _vertices.Add(MoveOutwards(_model.Vertices[corner], normal));
        }
    }

    void AddBall(Vector3 centre)
    {
        const int pointsInRing = 2 * BallRings;
        var first = _vertices.Count;
        for (var ring = 0; ring <= BallRings; ring++)
        {
            var profile = Maths.Direction(ring * 180f / BallRings - 90) * _width;
            for (var i = 0; i < pointsInRing; i++)
            {
                var around = Maths.Direction(i * 360f / pointsInRing) * profile.X;
                _vertices.Add(centre + new Vector3(around.X, profile.Y, around.Y));
            }
        }
        for (var ring = first; ring < _vertices.Count - pointsInRing; ring += pointsInRing)
        for (var i = 0; i < pointsInRing; i++)
        {
            var (here, next) = (ring + i, ring + (i + 1) % pointsInRing);
            var above = here + pointsInRing;
            _triangles.AddRange([here, next, above, next, next + pointsInRing, above]);
        }
    }
}
