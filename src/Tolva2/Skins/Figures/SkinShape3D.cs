namespace Tolva2.Skins;

/// <summary>Base class for a rounded 3D shape. Knows its own surface, so that other shapes can be painted on it.</summary>
abstract class SkinShape3D
{
    public bool Covers(Vector2 position) => GetDistanceToEdge(position) > 0;

    /// <summary>Returns how far a position is from the edge, seen from the front. Negative outside the shape.</summary>
    public abstract float GetDistanceToEdge(Vector2 position);

    public abstract Vector3 GetFrontPoint(Vector2 position);

    public abstract Vector3 GetBackPoint(Vector2 position);

    /// <summary>
    /// Returns how far forward a shape reaches, between its middle (0) and its side (1). The result is 1 almost everywhere and
    /// drops to 0 at the side, so that paint near the side bends around the shape.
    /// </summary>
    protected static float GetDepthFraction(float widthFraction) =>
        1 - MathF.Pow(Math.Min(widthFraction, 1), 20);
}

/// <summary>The cube that is the body of every character. All its edges are round.</summary>
sealed class CharacterCube : SkinShape3D
{
    public static readonly Vector3 Middle = new(50, 50, 0);
    public static readonly Vector3 HalfSize = new(35, 36, 30);

    /// <summary>Height of the cube's bottom in a 3D model, measured in widths of the cube from its middle.</summary>
    public static readonly float BottomY = -HalfSize.Y / SkinPictures.CubeWidth;

    const int CellsInSide = 14;
    static readonly Colour BottomShade = "#B4BEEC";

    /// <summary>Depth of the white of the eyes. It is flat, so that pupils stay on it wherever they look.</summary>
    public const float EyeFrontZ = -32.4f;

    /// <summary>Where the slope around an eye ends, relative to the size of the eye.</summary>
    const float EyeSlopeEnd = 1.22f;

    /// <summary>Distance of an eye from the vertical middle of the face.</summary>
    public const float EyeX = 13.8f;
    public const float EyeY = 45;
    public static readonly Vector2 EyeRadii = new(9.8f, 12.6f);

    public static readonly CharacterCube WithoutEyes = new();

    /// <summary>A cube whose eyes bulge, so that glasses lie in front of the eyes instead of in them.</summary>
    public static readonly CharacterCube WithEyes = new() { _hasEyes = true };

    bool _hasEyes;

    public static Shape FrontOutline { get; } = Shape.Box(15, 14, 70, 72);

    /// <summary>The shade around the left eye.</summary>
    public static Shape LeftEyeSocket { get; } = Shape.Ellipse(50 - EyeX, 45.6f, 11.6f, 14.4f);

    public override float GetDistanceToEdge(Vector2 position)
    {
        var distance = HalfSize.XY() - Vector2.Abs(position - Middle.XY());
        return Math.Min(distance.X, distance.Y);
    }

    public override Vector3 GetFrontPoint(Vector2 position)
    {
        var point = GetPointWithoutEyes(position);
        return _hasEyes
            ? point.WithZ(Maths.Lerp(point.Z, EyeFrontZ, GetEyeHeightFraction(position)))
            : point;
    }

    public override Vector3 GetBackPoint(Vector2 position) =>
        GetPointWithoutEyes(position) * new Vector3(1, 1, -1);

    static Vector3 GetPointWithoutEyes(Vector2 position)
    {
        var fraction = (position - Middle.XY()) / HalfSize.XY();
        fraction = Vector2.Clamp(fraction, -Vector2.One, Vector2.One);
        var depth = GetDepthFraction(Math.Max(MathF.Abs(fraction.X), MathF.Abs(fraction.Y)));
        return GetCubeSurfacePoint(new(fraction, -depth));
    }

    /// <summary>Returns the point of the cube's surface in this direction from its middle.</summary>
    static Vector3 GetCubeSurfacePoint(Vector3 direction)
    {
        var square = direction * direction;
        return Middle + direction / MathF.Sqrt(MathF.Sqrt(Vector3.Dot(square, square))) * HalfSize;
    }

    /// <summary>
    /// Returns how far the surface is raised by an eye, from the face (0) to the front of the eye (1). It slopes gently around the
    /// eye, so that glasses and patches get no dents.
    /// </summary>
    static float GetEyeHeightFraction(Vector2 position)
    {
        var away = new Vector2(MathF.Abs(position.X - 50) - EyeX, position.Y - EyeY) / EyeRadii;
        var fraction = Math.Clamp((EyeSlopeEnd - away.Length()) / (EyeSlopeEnd - 1), 0, 1);
        return fraction * fraction * (3 - 2 * fraction);
    }

    /// <summary>Adds the cube to a mesh. It is white with a light shade below the eyes, so that it can be tinted.</summary>
    public static void AddTo(SkinMeshBuilder builder)
    {
        // The cube consists of horizontal rings, from top to bottom.
        const int Rows = CellsInSide * 2;
        var rings = new Vector3[Rows + 1][];
        var colours = new Colour[Rows + 1];
        for (var i = 0; i <= Rows; i++)
        {
            var profile = MoveTowardsEdges(Maths.Direction(i * 180f / Rows - 90));
            colours[i] = Colour.White.Mix(BottomShade, Math.Max(0, Vector2.Normalize(profile).Y));
            rings[i] = new Vector3[CellsInSide * 4];
            for (var k = 0; k < rings[i].Length; k++)
            {
                var around = MoveTowardsEdges(Maths.Direction(k * 360f / rings[i].Length));
                around *= profile.X;
                rings[i][k] = GetCubeSurfacePoint(new(around.X, profile.Y, around.Y));
            }
        }
        builder.AddClosedSurface(rings, colours);

        // Moves vertices from the sides of the cube, which are nearly flat, to its round edges.
        static Vector2 MoveTowardsEdges(Vector2 direction) =>
            new(
                MathF.CopySign(MathF.Sqrt(MathF.Abs(direction.X)), direction.X),
                MathF.CopySign(MathF.Sqrt(MathF.Abs(direction.Y)), direction.Y)
            );
    }
}

/// <summary>
/// A 3D shape that is made from a flat outline as if on a lathe: each row of the outline becomes a horizontal ring. Used for
/// hats, which look the same from all sides.
/// </summary>
sealed class LathedShape3D : SkinShape3D
{
    const int Rows = 20;
    const int PointsInRing = 28;
    const float SoftEdge = 3.5f;

    /// <summary>Depth of a ring as a fraction of its width, about the same as that of the cube.</summary>
    const float Flatness = 0.88f;

    readonly List<Vector2[]> _outlines;
    readonly SkinPartMeshOptions _meshOptions;
    readonly float _top;
    readonly float _bottom;

    public LathedShape3D(List<Vector2[]> outlines, SkinPartMeshOptions meshOptions)
    {
        (_outlines, _meshOptions) = (outlines, meshOptions);
        _top = outlines.Min(outline => outline.Min(point => point.Y));
        _bottom = outlines.Max(outline => outline.Max(point => point.Y));
    }

    public override float GetDistanceToEdge(Vector2 position)
    {
        var (middle, width) = GetCentreAndHalfWidth(Math.Clamp(position.Y, _top, _bottom));
        var beside = width + 1 - MathF.Abs(position.X - middle);
        return Math.Min(beside, Math.Min(position.Y - _top, _bottom - position.Y));
    }

    public override Vector3 GetFrontPoint(Vector2 position)
    {
        var y = Math.Clamp(position.Y, _top, _bottom);
        var (middle, width) = GetCentreAndHalfWidth(y);
        var fraction = width < 0.1f ? 0 : Math.Clamp((position.X - middle) / width, -1, 1);
        var ring = GetRingPoint(new(fraction, GetDepthFraction(MathF.Abs(fraction))), width);
        return new(middle + ring.X, y, _meshOptions.Depth - ring.Y);
    }

    public override Vector3 GetBackPoint(Vector2 position)
    {
        var front = GetFrontPoint(position);
        return front.WithZ(2 * _meshOptions.Depth - front.Z);
    }

    public void AddTo(SkinMeshBuilder builder, Colour colour)
    {
        var rings = new Vector3[Rows + 3][];
        for (var i = 0; i < rings.Length; i++)
        {
            var fraction = (1 - MathF.Cos(MathF.PI * Math.Clamp(i - 1, 0, Rows) / Rows)) / 2;
            var y = Maths.Lerp(_top + 0.02f, _bottom - 0.02f, fraction);
            var (middle, width) = GetCentreAndHalfWidth(y);
            if (i == 0 || i == Rows + 2)
                width = 0;
            rings[i] = new Vector3[PointsInRing];
            for (var k = 0; k < PointsInRing; k++)
            {
                var ring = GetRingPoint(Maths.Direction(k * 360f / PointsInRing), width);
                rings[i][k] = new(middle + ring.X, y, _meshOptions.Depth - ring.Y);
            }
        }
        builder.AddClosedSurface(rings, colour);
    }

    /// <summary>Returns a point of a ring. Wide rings are nearly square, like the cube, and narrow ones are round.</summary>
    static Vector2 GetRingPoint(Vector2 direction, float halfWidth)
    {
        var power = 2 + 2 * Math.Clamp((halfWidth - 12) / 18, 0, 1);
        var length = MathF.Pow(
            MathF.Pow(MathF.Abs(direction.X), power) + MathF.Pow(MathF.Abs(direction.Y), power),
            -1 / power
        );
        return direction * length * halfWidth * new Vector2(1, Flatness);
    }

    /// <summary>
    /// Returns the middle and half the width of a row of the outline. Rows near the top and bottom are narrowed.
    /// </summary>
    (float Middle, float Width) GetCentreAndHalfWidth(float y)
    {
        var (left, right) = (float.MaxValue, float.MinValue);
        foreach (var outline in _outlines)
            for (var i = 0; i < outline.Length; i++)
            {
                var (a, b) = (outline[i], outline[(i + 1) % outline.Length]);
                if (a.Y > y == b.Y > y)
                    continue;
                var x = Maths.Lerp(a.X, b.X, (y - a.Y) / (b.Y - a.Y));
                (left, right) = (Math.Min(left, x), Math.Max(right, x));
            }
        if (left > right)
            return (50, 0);
        var width = (right - left) / 2;
        var toEdge = SoftEdge - Math.Min(SoftEdge, Math.Min(y - _top, _bottom - y));
        if (width > SoftEdge * 2)
            width -= SoftEdge - MathF.Sqrt(Math.Max(0, SoftEdge * SoftEdge - toEdge * toEdge));
        return ((left + right) / 2, width);
    }
}

/// <summary>A 3D shape like a cushion: a flat outline with a raised middle. It lies on a ground that can be curved.</summary>
/// <param name="thickness">Height of the middle above the ground.</param>
/// <param name="edgeHeight">Height of the edge above the ground.</param>
sealed class CushionShape3D(
    List<Vector2[]> outlines,
    Func<Vector2, Vector3> getGroundPoint,
    float thickness,
    float edgeHeight
) : SkinShape3D
{
    /// <summary>Distance from the edge at which the cushion reaches its full thickness.</summary>
    readonly float _slope = thickness * 1.1f;

    /// <summary>Returns whether a position is close to the edge or outside the cushion.</summary>
    public bool IsAtEdge(Vector2 position) => GetDistanceToEdge(position) < 1;

    public override Vector3 GetFrontPoint(Vector2 position) => GetSurfacePoint(position, -1);

    /// <summary>The back is flat if the edge is raised, because a bulging back would be visible below it.</summary>
    public override Vector3 GetBackPoint(Vector2 position) =>
        GetSurfacePoint(position, edgeHeight > 0 ? 0 : 1);

    public void AddTo(SkinMeshBuilder builder, List<Vector2[]> pieces, Colour colour)
    {
        builder.AddShapeOnSurface(pieces, GetFrontPoint, colour);
        builder.AddShapeOnSurface(pieces, GetBackPoint, colour, facesBack: true);
    }

    Vector3 GetSurfacePoint(Vector2 position, float bulgeDirection)
    {
        var inside = Math.Clamp(GetSmoothDistanceToEdge(position) / _slope, -1, 1);
        // Outside the cushion, the surface falls steeply, so that the normals at the edge point outwards.
        var height = inside < 0 ? Math.Max(4 * inside, -0.4f) : MathF.Sqrt(inside * (2 - inside));
        return getGroundPoint(position)
            + new Vector3(0, 0, bulgeDirection * height * (thickness - edgeHeight) - edgeHeight);
    }

    /// <summary>
    /// Returns the distance to the edge, averaged so that it changes smoothly. The distance to the nearest point has sharp
    /// ridges, which would be visible in the shading.
    /// </summary>
    float GetSmoothDistanceToEdge(Vector2 position)
    {
        var (nearness, isInside) = (0f, false);
        foreach (var outline in outlines)
        {
            var a = outline[^1] - position;
            var toA = a.Length();
            foreach (var point in outline)
            {
                var b = point - position;
                var (toB, length) = (b.Length(), Vector2.Distance(a, b));
                if (a.Y > 0 != b.Y > 0)
                    isInside ^= a.X > (b.X - a.X) * a.Y / (b.Y - a.Y);
                // Adds the integral of 1 / distance³ along this segment to the nearness. Math.Max prevents a division by zero.
                var both = toA * toB;
                var around = Math.Max(both + Vector2.Dot(a, b), 1e-6f);
                if (length > 0)
                    nearness += length * (toA + toB) / (Math.Max(both, 1e-6f) * around);
                (a, toA) = (b, toB);
            }
        }
        return isInside ? MathF.Sqrt(2 / nearness) : GetDistanceToEdge(position);
    }

    public override float GetDistanceToEdge(Vector2 position)
    {
        var (nearest, isInside) = (float.MaxValue, false);
        foreach (var outline in outlines)
            for (var i = 0; i < outline.Length; i++)
            {
                var (a, b) = (outline[i], outline[i + 1 < outline.Length ? i + 1 : 0]);
                var edge = b - a;
                if (a.Y > position.Y != b.Y > position.Y)
                    isInside ^= position.X < a.X + edge.X * (position.Y - a.Y) / edge.Y;
                var fraction =
                    Vector2.Dot(position - a, edge) / Math.Max(edge.LengthSquared(), 1e-6f);
                var pointOnEdge = a + edge * Math.Clamp(fraction, 0, 1);
                nearest = Math.Min(nearest, Vector2.DistanceSquared(position, pointOnEdge));
            }
        return isInside ? MathF.Sqrt(nearest) : -MathF.Sqrt(nearest);
    }
}
