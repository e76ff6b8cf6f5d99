using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>
/// Draws parts in the manner of the cube: soft and solid, with a darker side below. The face of the cube reaches from (15, 14) to
/// (85, 72), and its eyes are at (36, 45) and (64, 45).
/// </summary>
abstract class SkinPen(Colour body, Colour colour)
{
    protected const float Thickness = 4;

    const float Middle = 50;

    static readonly Shape LowerPart = Shape
        .Box(14, 26, 72, 61, 20)
        .Intersect(Shape.Box(0, 67, 100, 40));

    /// <summary>Of the cube.</summary>
    public Colour BodyColour => body;

    /// <summary>Of the part.</summary>
    public Colour Colour => colour;

    /// <summary>The lower part of the cube, its side included.</summary>
    public virtual Shape LowerBody => LowerPart;

    /// <summary>Something painted on what is below.</summary>
    public abstract void Fill(Shape shape, Colour? colour = null);

    public abstract void Stroke(Shape path, Colour colour, float width);

    /// <summary>A thing with a thickness.</summary>
    public abstract void DrawSolid(Shape shape, Colour? colour = null, float thickness = Thickness);

    /// <summary>Painted in a picture, but a thing of its own on a figure that turns.</summary>
    public virtual void DrawBump(Shape shape, Colour? colour = null) => Fill(shape, colour);

    /// <summary>A tail, an arm or a branch, with its darker lower edge.</summary>
    public void DrawRope(
        string path,
        Colour colour,
        float width,
        Colour edge,
        float edgeWidth,
        float drop = 3
    )
    {
        var way = Shape.Parse(path);
        DrawRopeShade(way.Transformed(0, drop), edge, edgeWidth);
        Stroke(way, colour, width);
    }

    /// <summary>The same on the left and on the right.</summary>
    public void DrawRopePair(
        string left,
        Colour colour,
        float width,
        Colour edge,
        float edgeWidth,
        float drop = 3
    )
    {
        var way = Shape.Parse(left);
        var below = way.Transformed(0, drop);
        DrawRopeShade(below, edge, edgeWidth);
        DrawRopeShade(below.Mirrored(Middle), edge, edgeWidth);
        StrokePair(way, colour, width);
    }

    /// <summary>Makes a line look round in a picture.</summary>
    protected virtual void DrawRopeShade(Shape path, Colour colour, float width) =>
        Stroke(path, colour, width);

    /// <summary>A stripe across a tail, which goes around it.</summary>
    public virtual void DrawRopeStripe(Vector2 from, Vector2 to, Colour colour, float width) =>
        Stroke(Shape.Polygon(from, to), colour, width);

    /// <summary>A ball full of quills, of which a picture shows those around its edge.</summary>
    public virtual void DrawQuillBall(Vector2 middle, float radius, float length)
    {
        var burr = Shape.Circle(middle.X, middle.Y, radius);
        foreach (var degrees in GetQuillAngles(15))
            burr = burr.With(
                Shape
                    .Polygon(new(-11, 8), new(0, -length), new(11, 8))
                    .Transformed(0, -radius)
                    .Transformed(middle.X, middle.Y, degrees: degrees)
            );
        DrawSolid(burr);
    }

    /// <summary>The peak of a cap.</summary>
    public virtual void DrawCapPeak(
        Shape shape,
        Colour? colour = null,
        float thickness = Thickness
    ) => DrawSolid(shape, colour, thickness);

    /// <summary>Draws only what lies inside of the shape.</summary>
    public abstract void DrawClipped(Shape clip, Action draw);

    public void Stroke(string path, Colour colour, float width) =>
        Stroke(Shape.Parse(path), colour, width);

    public void DrawSolid(string path, Colour? colour = null, float thickness = Thickness) =>
        DrawSolid(Shape.Parse(path), colour, thickness);

    /// <summary>The same on the left and on the right.</summary>
    public void DrawSolidPair(Shape left, Colour? colour = null, float thickness = Thickness)
    {
        DrawSolid(left, colour, thickness);
        DrawSolid(left.Mirrored(Middle), colour, thickness);
    }

    public void DrawSolidPair(string left, Colour? colour = null, float thickness = Thickness) =>
        DrawSolidPair(Shape.Parse(left), colour, thickness);

    public void FillPair(Shape left, Colour? colour = null)
    {
        Fill(left, colour);
        Fill(left.Mirrored(Middle), colour);
    }

    public void FillPair(string left, Colour? colour = null) => FillPair(Shape.Parse(left), colour);

    public void StrokePair(Shape left, Colour colour, float width)
    {
        Stroke(left, colour, width);
        Stroke(left.Mirrored(Middle), colour, width);
    }

    public void StrokePair(string left, Colour colour, float width) =>
        StrokePair(Shape.Parse(left), colour, width);

    /// <summary>Lines that go on where the face ends.</summary>
    public void DrawWhiskerPair(string left, Colour colour, float width)
    {
        var path = Shape.Parse(left);
        DrawWhisker(path, colour, width);
        DrawWhisker(path.Mirrored(Middle), colour, width);
    }

    protected virtual void DrawWhisker(Shape path, Colour colour, float width) =>
        Stroke(path, colour, width);

    /// <summary>Where they stand on a ring that is open below, in degrees from its top.</summary>
    protected static IEnumerable<float> GetQuillAngles(int count) =>
        Enumerable.Range(0, count).Select(i => (i - (count - 1) / 2f) * 270 / count);

    /// <summary>A light upon something that shines.</summary>
    public void DrawGloss(Shape shape, float strength = 0.35f) =>
        Fill(shape, Colour.White.WithAlpha(strength));
}

/// <summary>Draws them flat, as in menus and seen from above.</summary>
sealed class SkinPicturePen(DrawingContext drawing, Colour body, Colour colour)
    : SkinPen(body, colour)
{
    public override void Fill(Shape shape, Colour? colour = null) =>
        drawing.Fill(shape, colour ?? Colour);

    public override void Stroke(Shape path, Colour colour, float width) =>
        drawing.Stroke(path, colour, width);

    public override void DrawSolid(Shape shape, Colour? colour = null, float thickness = Thickness)
    {
        var top = colour ?? Colour;
        drawing.DrawShadow(shape, Palette.Ink.WithAlpha(0.28f), 2.5f, thickness + 1);
        drawing.Fill(shape.Transformed(0, thickness).With(shape), top.Darker(0.3f));
        drawing.Fill(shape, top.Lighter(0.12f), top);
    }

    public override void DrawClipped(Shape clip, Action draw) => drawing.DrawInside(clip, draw);
}

/// <summary>Draws the same in white, and a little wider.</summary>
sealed class SkinRimPen(DrawingContext drawing, Colour body, Colour colour) : SkinPen(body, colour)
{
    const float Width = 5;

    public override void Fill(Shape shape, Colour? colour = null)
    {
        drawing.Stroke(shape, Colour.White, 2 * Width);
        drawing.Fill(shape, Colour.White);
    }

    public override void Stroke(Shape path, Colour colour, float width) =>
        drawing.Stroke(path, Colour.White, width + 2 * Width);

    public override void DrawSolid(
        Shape shape,
        Colour? colour = null,
        float thickness = Thickness
    ) => Fill(shape.Transformed(0, thickness).With(shape));

    public override void DrawClipped(Shape clip, Action draw) { }
}
