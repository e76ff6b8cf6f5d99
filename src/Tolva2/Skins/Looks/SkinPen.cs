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
        .Within(Shape.Box(0, 67, 100, 40));

    /// <summary>Of the cube.</summary>
    public Colour Body => body;

    /// <summary>Of the part.</summary>
    public Colour Colour => colour;

    /// <summary>The lower part of the cube, its side included.</summary>
    public virtual Shape Skirt => LowerPart;

    /// <summary>Something painted on what is below.</summary>
    public abstract void Fill(Shape shape, Colour? with = null);

    public abstract void Line(Shape path, Colour with, float width);

    /// <summary>A thing with a thickness.</summary>
    public abstract void Solid(Shape shape, Colour? with = null, float thickness = Thickness);

    /// <summary>Painted in a picture, but a thing of its own on a figure that turns.</summary>
    public virtual void Bump(Shape shape, Colour? with = null) => Fill(shape, with);

    /// <summary>A tail, an arm or a branch, with its darker lower edge.</summary>
    public void Rope(
        string path,
        Colour with,
        float width,
        Colour edge,
        float edgeWidth,
        float drop = 3
    )
    {
        var way = Shape.Parse(path);
        Shade(way.Moved(0, drop), edge, edgeWidth);
        Line(way, with, width);
    }

    /// <summary>The same on the left and on the right.</summary>
    public void RopePair(
        string left,
        Colour with,
        float width,
        Colour edge,
        float edgeWidth,
        float drop = 3
    )
    {
        var way = Shape.Parse(left);
        var below = way.Moved(0, drop);
        Shade(below, edge, edgeWidth);
        Shade(below.Mirrored(Middle), edge, edgeWidth);
        LinePair(way, with, width);
    }

    /// <summary>Makes a line look round in a picture.</summary>
    protected virtual void Shade(Shape path, Colour with, float width) => Line(path, with, width);

    /// <summary>A stripe across a tail, which goes around it.</summary>
    public virtual void Hoop(Vector2 from, Vector2 to, Colour with, float width) =>
        Line(Shape.Polygon(from, to), with, width);

    /// <summary>A ball full of quills, of which a picture shows those around its edge.</summary>
    public virtual void Burr(Vector2 middle, float radius, float length)
    {
        var burr = Shape.Circle(middle.X, middle.Y, radius);
        foreach (var degrees in QuillsAround(15))
            burr = burr.With(
                Shape
                    .Polygon(new(-11, 8), new(0, -length), new(11, 8))
                    .Moved(0, -radius)
                    .Moved(middle.X, middle.Y, degrees: degrees)
            );
        Solid(burr);
    }

    /// <summary>The peak of a cap.</summary>
    public virtual void Peak(Shape shape, Colour? with = null, float thickness = Thickness) =>
        Solid(shape, with, thickness);

    /// <summary>Draws only what lies inside of the shape.</summary>
    public abstract void Inside(Shape shape, Action draw);

    public void Line(string path, Colour with, float width) => Line(Shape.Parse(path), with, width);

    public void Solid(string path, Colour? with = null, float thickness = Thickness) =>
        Solid(Shape.Parse(path), with, thickness);

    /// <summary>The same on the left and on the right.</summary>
    public void SolidPair(Shape left, Colour? with = null, float thickness = Thickness)
    {
        Solid(left, with, thickness);
        Solid(left.Mirrored(Middle), with, thickness);
    }

    public void SolidPair(string left, Colour? with = null, float thickness = Thickness) =>
        SolidPair(Shape.Parse(left), with, thickness);

    public void FillPair(Shape left, Colour? with = null)
    {
        Fill(left, with);
        Fill(left.Mirrored(Middle), with);
    }

    public void FillPair(string left, Colour? with = null) => FillPair(Shape.Parse(left), with);

    public void LinePair(Shape left, Colour with, float width)
    {
        Line(left, with, width);
        Line(left.Mirrored(Middle), with, width);
    }

    public void LinePair(string left, Colour with, float width) =>
        LinePair(Shape.Parse(left), with, width);

    /// <summary>Lines that go on where the face ends.</summary>
    public void WhiskerPair(string left, Colour with, float width)
    {
        var path = Shape.Parse(left);
        Whisker(path, with, width);
        Whisker(path.Mirrored(Middle), with, width);
    }

    protected virtual void Whisker(Shape path, Colour with, float width) => Line(path, with, width);

    /// <summary>Where they stand on a ring that is open below, in degrees from its top.</summary>
    protected static IEnumerable<float> QuillsAround(int count) =>
        Enumerable.Range(0, count).Select(i => (i - (count - 1) / 2f) * 270 / count);

    /// <summary>A light upon something that shines.</summary>
    public void Gloss(Shape shape, float strength = 0.35f) =>
        Fill(shape, Colour.White.WithAlpha(strength));
}

/// <summary>Draws them flat, as in menus and seen from above.</summary>
sealed class SkinPicturePen(Drawing drawing, Colour body, Colour colour) : SkinPen(body, colour)
{
    public override void Fill(Shape shape, Colour? with = null) =>
        drawing.Fill(shape, with ?? Colour);

    public override void Line(Shape path, Colour with, float width) =>
        drawing.Line(path, with, width);

    public override void Solid(Shape shape, Colour? with = null, float thickness = Thickness)
    {
        var top = with ?? Colour;
        drawing.Shadow(shape, Palette.Ink.WithAlpha(0.28f), 2.5f, thickness + 1);
        drawing.Fill(shape.Moved(0, thickness).With(shape), top.Darker(0.3f));
        drawing.Fill(shape, top.Lighter(0.12f), top);
    }

    public override void Inside(Shape shape, Action draw) => drawing.Inside(shape, draw);
}

/// <summary>Draws the same in white, and a little wider.</summary>
sealed class SkinRimPen(Drawing drawing, Colour body, Colour colour) : SkinPen(body, colour)
{
    const float Width = 5;

    public override void Fill(Shape shape, Colour? with = null)
    {
        drawing.Line(shape, Colour.White, 2 * Width);
        drawing.Fill(shape, Colour.White);
    }

    public override void Line(Shape path, Colour with, float width) =>
        drawing.Line(path, Colour.White, width + 2 * Width);

    public override void Solid(Shape shape, Colour? with = null, float thickness = Thickness) =>
        Fill(shape.Moved(0, thickness).With(shape));

    public override void Inside(Shape shape, Action draw) { }
}
