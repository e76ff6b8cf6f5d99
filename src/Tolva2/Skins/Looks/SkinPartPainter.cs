using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>
/// Base class for drawing skin parts, so that the same code makes a picture and a 3D model. The face of the cube reaches from
/// (15, 14) at the upper left to (85, 72), and the eyes are at (36, 45) and (64, 45).
/// </summary>
abstract class SkinPartPainter(Colour bodyColour, Colour colour)
{
    protected const float Thickness = 4;

    const float Middle = 50;
    const float TubeEdgeOffsetY = 3;

    static readonly Shape LowerPart = Shape
        .Box(14, 26, 72, 61, 20)
        .Intersect(Shape.Box(0, 67, 100, 40));

    public Colour BodyColour => bodyColour;

    public Colour PartColour => colour;

    /// <summary>Outline of the lower part of the cube, for clothes.</summary>
    public virtual Shape LowerBody => LowerPart;

    /// <summary>Paints a flat shape on whatever was drawn before.</summary>
    public abstract void Fill(Shape shape, Colour? colour = null);

    public abstract void Stroke(Shape path, Colour colour, float width);

    /// <summary>Draws a solid shape, such as an ear or a hat.</summary>
    public abstract void DrawThickShape(
        Shape shape,
        Colour? colour = null,
        float thickness = Thickness
    );

    /// <summary>Fills a flat shape in pictures, but draws a solid one in 3D.</summary>
    public virtual void FillThickIn3D(Shape shape) => Fill(shape);

    /// <summary>Draws a tail, an arm or a branch with a darker lower edge.</summary>
    public void DrawTube(
        string path,
        Colour colour,
        float width,
        Colour edgeColour,
        float edgeWidth
    )
    {
        var line = Shape.Parse(path);
        DrawTubeShading(line.Transformed(0, TubeEdgeOffsetY), edgeColour, edgeWidth);
        Stroke(line, colour, width);
    }

    /// <summary>Draws a tube on the left, and its mirror image on the right.</summary>
    public void DrawMirroredTubes(
        string leftPath,
        Colour colour,
        float width,
        Colour edgeColour,
        float edgeWidth,
        float edgeOffsetY = TubeEdgeOffsetY
    )
    {
        var line = Shape.Parse(leftPath);
        var below = line.Transformed(0, edgeOffsetY);
        DrawTubeShading(below, edgeColour, edgeWidth);
        DrawTubeShading(below.Mirrored(Middle), edgeColour, edgeWidth);
        StrokeMirroredPair(line, colour, width);
    }

    /// <summary>Draws the darker edge that makes a tube look round in pictures.</summary>
    protected virtual void DrawTubeShading(Shape path, Colour colour, float width) =>
        Stroke(path, colour, width);

    /// <summary>Draws a stripe across a tail. In 3D, the stripe goes all the way around.</summary>
    public virtual void DrawTubeStripe(Vector2 from, Vector2 to, Colour colour, float width) =>
        Stroke(Shape.Polygon(from, to), colour, width);

    public virtual void DrawCapPeak(
        Shape shape,
        Colour? colour = null,
        float thickness = Thickness
    ) => DrawThickShape(shape, colour, thickness);

    /// <summary>Calls <paramref name="draw"/>, but shows only what lies inside the shape.</summary>
    public abstract void DrawClipped(Shape clip, Action draw);

    public void Stroke(string path, Colour colour, float width) =>
        Stroke(Shape.Parse(path), colour, width);

    public void DrawThickShape(string path, Colour? colour = null, float thickness = Thickness) =>
        DrawThickShape(Shape.Parse(path), colour, thickness);

    /// <summary>Draws a solid shape on the left, and its mirror image on the right.</summary>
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

    /// <summary>Draws whiskers on both sides. They can reach beyond the edge of the face.</summary>
    public void DrawMirroredWhiskers(string leftPath, Colour colour, float width)
    {
        var path = Shape.Parse(leftPath);
        DrawWhisker(path, colour, width);
        DrawWhisker(path.Mirrored(Middle), colour, width);
    }

    protected virtual void DrawWhisker(Shape path, Colour colour, float width) =>
        Stroke(path, colour, width);

    /// <summary>Draws a white highlight on something shiny.</summary>
    public void DrawGloss(Shape shape, float opacity = 0.35f) =>
        Fill(shape, Colour.White.WithAlpha(opacity));
}

/// <summary>Draws skin parts in pictures, for menus and for characters in the arena.</summary>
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
    ) => drawing.FillCushion(shape, colour ?? PartColour, depth: thickness);

    public override void DrawClipped(Shape clip, Action draw) => drawing.DrawInside(clip, draw);
}

/// <summary>Draws skin parts in one colour and larger by a width on each side, as an outline behind the character.</summary>
sealed class SkinOutlinePainter(DrawingContext drawing, Colour outline, float width)
    : SkinPartPainter(outline, outline)
{
    public override void Fill(Shape shape, Colour? colour = null)
    {
        drawing.Stroke(shape, PartColour, 2 * width);
        drawing.Fill(shape, PartColour);
    }

    public override void Stroke(Shape path, Colour colour, float thickness) =>
        drawing.Stroke(path, PartColour, thickness + 2 * width);

    public override void DrawThickShape(
        Shape shape,
        Colour? colour = null,
        float thickness = Thickness
    ) => Fill(shape);

    public override void DrawClipped(Shape clip, Action draw) { }
}

/// <summary>Measures how far skin parts reach, without drawing them.</summary>
sealed class SkinPartMeasurer(Colour bodyColour) : SkinPartPainter(bodyColour, bodyColour)
{
    /// <summary>Upper left corner of the smallest box around the cube and everything that was measured.</summary>
    public Vector2 Min { get; private set; } = new(15, 14);

    /// <summary>Lower right corner of that box.</summary>
    public Vector2 Max { get; private set; } = new(85, 87);

    public override void Fill(Shape shape, Colour? colour = null) => Measure(shape, 0);

    public override void Stroke(Shape path, Colour colour, float width) => Measure(path, width / 2);

    public override void DrawThickShape(
        Shape shape,
        Colour? colour = null,
        float thickness = Thickness
    ) => Measure(shape, 0);

    public override void DrawClipped(Shape clip, Action draw) { }

    void Measure(Shape shape, float margin)
    {
        foreach (var point in shape.ToPolylines().SelectMany(line => line))
        {
            Min = Vector2.Min(Min, point - new Vector2(margin));
            Max = Vector2.Max(Max, point + new Vector2(margin));
        }
    }
}
