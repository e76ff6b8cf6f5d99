using System.Numerics;
using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>An outline to draw with. Inside a picture y runs down, from the upper left corner.</summary>
public sealed class Shape
{
    internal SKPath Path { get; }

    internal Shape(SKPath path) => Path = path;

    public static Shape Circle(float x, float y, float radius) => Ellipse(x, y, radius, radius);

    public static Shape Ellipse(float x, float y, float radiusX, float radiusY) =>
        Make(path => path.AddOval(new SKRect(x - radiusX, y - radiusY, x + radiusX, y + radiusY)));

    public static Shape Box(float x, float y, float width, float height, float corner = 0) =>
        Make(path => path.AddRoundRect(SKRect.Create(x, y, width, height), corner, corner));

    public static Shape Polygon(params ReadOnlySpan<Vector2> points)
    {
        var corners = new SKPoint[points.Length];
        for (var i = 0; i < points.Length; i++)
            corners[i] = new(points[i].X, points[i].Y);
        return Make(path => path.AddPoly(corners));
    }

    /// <summary>All of these as one; what lies between two that touch is covered too.</summary>
    public static Shape Polygons(IEnumerable<Vector2[]> rings) =>
        Make(path =>
        {
            foreach (var ring in rings)
                path.AddPoly(Array.ConvertAll(ring, point => new SKPoint(point.X, point.Y)));
        });

    /// <summary>Reads the path language of vector graphics: "M 0 0 L 10 0 …".</summary>
    public static Shape Parse(string data) =>
        new(SKPath.ParseSvgPathData(data) ?? throw new FormatException($"'{data}' is no outline"));

    /// <summary>A star, or a cog where the inner radius is near the outer one.</summary>
    public static Shape Star(float x, float y, float outer, float inner, int points)
    {
        var corners = new Vector2[points * 2];
        for (var i = 0; i < corners.Length; i++)
            corners[i] =
                new Vector2(x, y)
                + Maths.Direction(i * 180f / points - 90) * (i % 2 == 0 ? outer : inner);
        return Polygon(corners);
    }

    public Shape Moved(float x, float y, float scale = 1, float degrees = 0)
    {
        var matrix = SKMatrix
            .CreateScale(scale, scale)
            .PostConcat(SKMatrix.CreateRotationDegrees(degrees))
            .PostConcat(SKMatrix.CreateTranslation(x, y));
        var moved = new SKPath(Path);
        moved.Transform(matrix);
        return new(moved);
    }

    /// <summary>As in a mirror that stands upright at this place.</summary>
    public Shape Mirrored(float x)
    {
        var mirrored = new SKPath(Path);
        mirrored.Transform(new SKMatrix(-1, 0, 2 * x, 0, 1, 0, 0, 0, 1));
        return new(mirrored);
    }

    public Shape Without(Shape other) => new(Path.Op(other.Path, SKPathOp.Difference));

    public Shape With(Shape other) => new(Path.Op(other.Path, SKPathOp.Union));

    public Shape Within(Shape other) => new(Path.Op(other.Path, SKPathOp.Intersect));

    static Shape Make(Action<SKPathBuilder> draw)
    {
        using var builder = new SKPathBuilder();
        draw(builder);
        return new(builder.Detach());
    }
}
