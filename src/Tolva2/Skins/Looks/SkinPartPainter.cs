using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>
/// Draws parts in the manner of the cube: soft and solid, with a darker side below. The face of the cube reaches from (15, 14) to
/// (85, 72), and its eyes are at (36, 45) and (64, 45).
/// </summary>
abstract class SkinPartPainter(Colour bodyColour, Colour colour)
{
    protected const float Thickness = 4;

    const float Middle = 50;

    static readonly Shape LowerPart = Shape
        .Box(14, 26, 72, 61, 20)
        .Intersect(Shape.Box(0, 67, 100, 40));

    /// <summary>Of the cube.</summary>
    public Colour BodyColour => bodyColour;

    /// <summary>Of the part.</summary>
    public Colour PartColour => colour;

    /// <summary>The lower part of the cube, its side included.</summary>
    public virtual Shape LowerBody => LowerPart;

    /// <summary>Something painted on what is below.</summary>
    public abstract void Fill(Shape shape, Colour? colour = null);

    public abstract void Stroke(Shape path, Colour colour, float width);

    /// <summary>A thing with a thickness.</summary>
    public abstract void DrawThickShape(
        Shape shape,
        Colour? colour = null,
        float thickness = Thickness
    );

    /// <summary>Painted in a picture, but a thing of its own on a figure that turns.</summary>
    public virtual void DrawThickShapeIn3DOnly(Shape shape, Colour? colour = null) =>
        Fill(shape, colour);

    /// <summary>A tail, an arm or a branch, with its darker lower edge.</summary>
    public void DrawTube(
        string path,
        Colour colour,
        float width,
        Colour edgeColour,
        float edgeWidth,
        float edgeOffsetY = 3
    )
    {
        var way = Shape.Parse(path);
        DrawTubeShading(way.Transformed(0, edgeOffsetY), edgeColour, edgeWidth);
        Stroke(way, colour, width);
    }

    /// <summary>The same on the left and on the right.</summary>
    public void DrawMirroredTubes(
        string left,
        Colour colour,
        float width,
        Colour edgeColour,
        float edgeWidth,
        float edgeOffsetY = 3
    )
    {
        var way = Shape.Parse(left);
        var below = way.Transformed(0, edgeOffsetY);
        DrawTubeShading(below, edgeColour, edgeWidth);
        DrawTubeShading(below.Mirrored(Middle), edgeColour, edgeWidth);
        StrokeMirroredPair(way, colour, width);
    }

    /// <summary>Makes a line look round in a picture.</summary>
    protected virtual void DrawTubeShading(Shape path, Colour colour, float width) =>
        Stroke(path, colour, width);

    /// <summary>A stripe across a tail, which goes around it.</summary>
    public virtual void DrawTubeStripe(Vector2 from, Vector2 to, Colour colour, float width) =>
        Stroke(Shape.Polygon(from, to), colour, width);

    /// <summary>A ball full of quills, of which a picture shows those around its edge.</summary>
    public virtual void DrawQuillBall(Vector2 middle, float radius, float quillLength)
    {
        var burr = Shape.Circle(middle.X, middle.Y, radius);
        foreach (var degrees in GetQuillAngles(15))
            burr = burr.With(
                Shape
                    .Polygon(new(-11, 8), new(0, -quillLength), new(11, 8))
                    .Transformed(0, -radius)
                    .Transformed(middle.X, middle.Y, degrees: degrees)
            );
        DrawThickShape(burr);
    }

    /// <summary>The peak of a cap.</summary>
    public virtual void DrawCapPeak(
        Shape shape,
        Colour? colour = null,
        float thickness = Thickness
    ) => DrawThickShape(shape, colour, thickness);

    /// <summary>Draws only what lies inside of the shape.</summary>
    public abstract void DrawClipped(Shape clip, Action draw);

    public void Stroke(string path, Colour colour, float width) =>
        Stroke(Shape.Parse(path), colour, width);

    public void DrawThickShape(string path, Colour? colour = null, float thickness = Thickness) =>
        DrawThickShape(Shape.Parse(path), colour, thickness);

    /// <summary>The same on the left and on the right.</summary>
    public void DrawMirroredThickShapes(
        Shape left,
        Colour? colour = null,
        float thickness = Thickness
    )
    {
        DrawThickShape(left, colour, thickness);
        DrawThickShape(left.Mirrored(Middle), colour, thickness);
    }

    public void DrawMirroredThickShapes(
        string left,
        Colour? colour = null,
        float thickness = Thickness
    ) => DrawMirroredThickShapes(Shape.Parse(left), colour, thickness);

    public void FillMirroredPair(Shape left, Colour? colour = null)
    {
        Fill(left, colour);
        Fill(left.Mirrored(Middle), colour);
    }

    public void FillMirroredPair(string left, Colour? colour = null) =>
        FillMirroredPair(Shape.Parse(left), colour);

    public void StrokeMirroredPair(Shape left, Colour colour, float width)
    {
        Stroke(left, colour, width);
        Stroke(left.Mirrored(Middle), colour, width);
    }

    public void StrokeMirroredPair(string left, Colour colour, float width) =>
        StrokeMirroredPair(Shape.Parse(left), colour, width);

    /// <summary>Lines that go on where the face ends.</summary>
    public void DrawMirroredWhiskers(string left, Colour colour, float width)
    {
        var path = Shape.Parse(left);
        DrawWhisker(path, colour, width);
        DrawWhisker(path.Mirrored(Middle), colour, width);
    }

    protected virtual void DrawWhisker(Shape path, Colour colour, float width) =>
        Stroke(path, colour, width);

    /// <summary>Where they stand on a ring that is open below, in degrees from its top.</summary>
    protected static IEnumerable<float> GetQuillAngles(int quillCount) =>
        Enumerable.Range(0, quillCount).Select(i => (i - (quillCount - 1) / 2f) * 270 / quillCount);

    /// <summary>A light upon something that shines.</summary>
    public void DrawGloss(Shape shape, float opacity = 0.35f) =>
        Fill(shape, Colour.White.WithAlpha(opacity));
}

/// <summary>Draws them flat, as in menus and seen from above.</summary>
sealed class SkinPicturePainter(DrawingContext drawing, Colour bodyColour, Colour colour)
    : SkinPartPainter(bodyColour, colour)
{
    public override void Fill(Shape shape, Colour? colour = null) =>
        drawing.Fill(shape, colour ?? PartColour);

    public override void Stroke(Shape path, Colour colour, float width) =>
        drawing.Stroke(path, colour, width);

    public override void DrawThickShape(
        Shape shape,
        Colour? colour = null,
        float thickness = Thickness
    )
    {
        var top = colour ?? PartColour;
        drawing.DrawShadow(shape, Palette.Ink.WithAlpha(0.28f), 2.5f, thickness + 1);
        drawing.Fill(shape.Transformed(0, thickness).With(shape), top.Darker(0.3f));
        drawing.Fill(shape, top.Lighter(0.12f), top);
    }

    public override void DrawClipped(Shape clip, Action draw) => drawing.DrawInside(clip, draw);
}

/// <summary>Draws the same in white, and a little wider.</summary>
sealed class SkinOutlinePainter(DrawingContext drawing, Colour bodyColour, Colour colour)
    : SkinPartPainter(bodyColour, colour)
{
    const float Width = 5;

    public override void Fill(Shape shape, Colour? colour = null)
    {
        drawing.Stroke(shape, Colour.White, 2 * Width);
        drawing.Fill(shape, Colour.White);
    }

    public override void Stroke(Shape path, Colour colour, float width) =>
        drawing.Stroke(path, Colour.White, width + 2 * Width);

    public override void DrawThickShape(
        Shape shape,
        Colour? colour = null,
        float thickness = Thickness
    ) => Fill(shape.Transformed(0, thickness).With(shape));

    public override void DrawClipped(Shape clip, Action draw) { }
}
