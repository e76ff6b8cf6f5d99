using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Draws the ground of an <see cref="Island"/>: a thick slab in the sea, with foam around it.</summary>
static class IslandGround
{
    public static readonly Vector2 PictureSize = new(1080, 660);

    const float Thickness = 44;

    /// <summary>Height of a circle on the ground, as a fraction of its width.</summary>
    const float Tilt = 0.46f;
    public const float Overhang = 60;

    /// <summary>Makes a meadow with a round stage of this colour.</summary>
    public static Picture MakeStage(Colour colour) =>
        Picture.GetOrMake(
            $"Island {colour.ToHex()}",
            PictureSize.X,
            PictureSize.Y,
            drawing =>
            {
                var meadow = Grounds.Meadow;
                Draw(drawing, MakeDisc(478), meadow.Top, meadow.Side, surface =>
                {
                    var stage = MakeDisc(340);
                    FillSlab(surface, stage, 16, colour, colour.Darker(0.35f));
                    surface.Stroke(stage, Colour.White.WithAlpha(0.8f), 10);
                });
            },
            overhang: Overhang
        );

    /// <summary>Draws ground with the given outline. Use this for islands whose shape is not the usual ellipse.</summary>
    public static void Draw(
        DrawingContext drawing,
        Shape outline,
        Colour top,
        Colour side,
        Action<DrawingContext> drawSurface
    )
    {
        DrawFoam(drawing, outline.Transformed(0, Thickness));
        FillSlab(drawing, outline, Thickness, top, side);
        drawing.DrawInside(outline, () => drawSurface(drawing));
        drawing.Stroke(outline, Colour.White.WithAlpha(0.7f), 5);
    }

    /// <summary>Draws the foam around something that stands in the sea.</summary>
    public static void DrawFoam(DrawingContext drawing, Shape waterline)
    {
        drawing.Stroke(waterline, Colour.White.WithAlpha(0.2f), 100);
        drawing.Stroke(waterline, Colour.White.WithAlpha(0.45f), 44);
    }

    static void FillSlab(
        DrawingContext drawing,
        Shape shape,
        float thickness,
        Colour top,
        Colour side
    )
    {
        drawing.DrawSide(shape, thickness, side);
        drawing.Fill(shape, top);
    }

    static Shape MakeDisc(float radius) =>
        Shape.Ellipse(PictureSize.X / 2, PictureSize.Y / 2, radius, radius * Tilt);
}
