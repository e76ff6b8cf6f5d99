using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>
/// An outline that a <see cref="DrawingContext"/> can fill or stroke. The origin is the upper left corner of the picture, and y
/// runs down.
/// </summary>
public sealed class Shape
{
    /// <summary>How far a curve may be from the straight segments that replace it in <see cref="ToPolylines"/>.</summary>
    const float Tolerance = 0.07f;

    internal SKPath Path { get; }

    internal Shape(SKPath path) => Path = path;

    public static Shape Circle(float x, float y, float radius) => Ellipse(x, y, radius, radius);

    public static Shape Ellipse(float x, float y, float radiusX, float radiusY) =>
        Make(path => path.AddOval(new SKRect(x - radiusX, y - radiusY, x + radiusX, y + radiusY)));

    public static Shape Box(float x, float y, float width, float height, float cornerRadius = 0) =>
        Make(path =>
            path.AddRoundRect(SKRect.Create(x, y, width, height), cornerRadius, cornerRadius)
        );

    public static Shape Polygon(params ReadOnlySpan<Vector2> points)
    {
        var corners = new SKPoint[points.Length];
        for (var i = 0; i < points.Length; i++)
            corners[i] = new(points[i].X, points[i].Y);
        return Make(path => path.AddPoly(corners));
    }

    /// <summary>Joins polygons to one shape. Filled together, polygons that touch show no seam between them.</summary>
    public static Shape Polygons(IEnumerable<Vector2[]> polygons) =>
        Make(path =>
        {
            foreach (var ring in polygons)
                path.AddPoly(Array.ConvertAll(ring, point => new SKPoint(point.X, point.Y)));
        });

    /// <summary>Makes a shape from path data in the format of SVG, such as "M 0 0 L 10 0".</summary>
    public static Shape Parse(string svgPath) =>
        new(
            SKPath.ParseSvgPathData(svgPath)
                ?? throw new FormatException($"'{svgPath}' is no outline")
        );

    /// <summary>Makes a star, or a gear if both radii are similar.</summary>
    public static Shape Star(float x, float y, float outerRadius, float innerRadius, int pointCount)
    {
        var corners = new Vector2[pointCount * 2];
        for (var i = 0; i < corners.Length; i++)
            corners[i] =
                new Vector2(x, y)
                + Maths.Direction(i * 180f / pointCount - 90)
                    * (i % 2 == 0 ? outerRadius : innerRadius);
        return Polygon(corners);
    }

    public Shape Transformed(float offsetX, float offsetY, float scale = 1, float degrees = 0)
    {
        var matrix = SKMatrix
            .CreateScale(scale, scale)
            .PostConcat(SKMatrix.CreateRotationDegrees(degrees))
            .PostConcat(SKMatrix.CreateTranslation(offsetX, offsetY));
        var moved = new SKPath(Path);
        moved.Transform(matrix);
        return new(moved);
    }

    /// <summary>Returns the shape mirrored at a vertical line with this x.</summary>
    public Shape Mirrored(float axisX)
    {
        var mirrored = new SKPath(Path);
        mirrored.Transform(new SKMatrix(-1, 0, 2 * axisX, 0, 1, 0, 0, 0, 1));
        return new(mirrored);
    }

    public Shape Without(Shape other) => new(Path.Op(other.Path, SKPathOp.Difference));

    public Shape With(Shape other) => new(Path.Op(other.Path, SKPathOp.Union));

    public Shape Intersect(Shape other) => new(Path.Op(other.Path, SKPathOp.Intersect));

    /// <summary>Returns the area that is covered by a line of this width along the outline.</summary>
    public Shape Stroked(float width)
    {
        using var paint = new SKPaint
        {
            Style = SKPaintStyle.Stroke,
            StrokeWidth = width,
            StrokeJoin = SKStrokeJoin.Round,
            StrokeCap = SKStrokeCap.Round,
        };
        using var covered = paint.GetFillPath(Path);
        return new(covered.Simplify());
    }

    /// <summary>Returns the points of each outline, hole or open line. Curves are replaced by short straight segments.</summary>
    public List<Vector2[]> ToPolylines()
    {
        var (outlines, points) = (new List<Vector2[]>(), new List<Vector2>());
        Span<SKPoint> p = stackalloc SKPoint[4];
        using var iterator = Path.CreateIterator(forceClose: false);
        for (SKPathVerb verb; (verb = iterator.Next(p)) != SKPathVerb.Done; )
        {
            if (verb == SKPathVerb.Move)
                FinishPolyline();
            if (verb is SKPathVerb.Move or SKPathVerb.Line)
                Add(p[verb == SKPathVerb.Move ? 0 : 1]);
            var weight = verb == SKPathVerb.Conic ? iterator.ConicWeight() : 1;
            var segments = GetCurveSegmentCount(verb, p);
            for (var i = 1; i <= segments; i++)
                Add(GetCurvePoint(verb, p, weight, i / (float)segments));
        }
        FinishPolyline();
        return outlines;

        void Add(SKPoint point)
        {
            var place = new Vector2(point.X, point.Y);
            if (points.Count == 0 || Vector2.DistanceSquared(points[^1], place) > 1e-5f)
                points.Add(place);
        }

        void FinishPolyline()
        {
            if (points.Count > 2 && Vector2.DistanceSquared(points[0], points[^1]) < 1e-5f)
                points.RemoveAt(points.Count - 1);
            if (points.Count > 1)
                outlines.Add([.. points]);
            points.Clear();
        }
    }

    /// <summary>Returns the point of a Bézier curve at a fraction from 0 to 1.</summary>
    /// <param name="weight">Weight of a conic curve's control point. 1 for all other curves.</param>
    static SKPoint GetCurvePoint(
        SKPathVerb verb,
        ReadOnlySpan<SKPoint> p,
        float weight,
        float fraction
    )
    {
        var (t, u) = (fraction, 1 - fraction);
        if (verb != SKPathVerb.Cubic)
        {
            var (a, b, c) = (u * u, 2 * u * t * weight, t * t);
            return GetWeightedAverage(p[0], a, p[1], b, p[2], c, a + b + c);
        }
        var inner = GetWeightedAverage(
            p[0],
            u * u * u,
            p[1],
            3 * u * u * t,
            p[2],
            3 * u * t * t,
            1
        );
        return inner + new SKPoint(p[3].X * t * t * t, p[3].Y * t * t * t);

        static SKPoint GetWeightedAverage(
            SKPoint a,
            float i,
            SKPoint b,
            float j,
            SKPoint c,
            float k,
            float all
        ) => new((a.X * i + b.X * j + c.X * k) / all, (a.Y * i + b.Y * j + c.Y * k) / all);
    }

    /// <summary>Returns how many straight segments replace a curve, or 0 if it is none. Strong bends need more.</summary>
    static int GetCurveSegmentCount(SKPathVerb verb, ReadOnlySpan<SKPoint> p)
    {
        if (verb is not (SKPathVerb.Quad or SKPathVerb.Conic or SKPathVerb.Cubic))
            return 0;
        var bend =
            verb == SKPathVerb.Cubic
                ? 6 * Math.Max(GetBend(p[0], p[1], p[2]), GetBend(p[1], p[2], p[3]))
                : 2 * GetBend(p[0], p[1], p[2]);
        return Math.Max(1, (int)MathF.Ceiling(MathF.Sqrt(bend / (8 * Tolerance))));

        static float GetBend(SKPoint a, SKPoint b, SKPoint c) =>
            new Vector2(a.X - 2 * b.X + c.X, a.Y - 2 * b.Y + c.Y).Length();
    }

    static Shape Make(Action<SKPathBuilder> draw)
    {
        using var builder = new SKPathBuilder();
        draw(builder);
        return new(builder.Detach());
    }
}
