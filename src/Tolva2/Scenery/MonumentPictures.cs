using Tolva2.Ui;
using static Tolva2.Engine.Shape;
using Part = (Tolva2.Engine.Shape Shape, Tolva2.Engine.Colour Colour);

namespace Tolva2.Scenery;

/// <summary>Famous buildings.</summary>
static class MonumentPictures
{
    /// <summary>Width and height of the area on which the parts are drawn. They stand at a y of 95.</summary>
    const float PictureSize = 100;

    /// <summary>How far rims and some tips reach beyond the area.</summary>
    const float Overhang = 10;

    /// <summary>Width of the white rim, which separates monuments from land of any colour.</summary>
    const float RimWidth = 3;

    /// <summary>How much of each part lies in the shade, at its right and lower edge.</summary>
    const float ShadeWidth = 5;
    const float ShadeStrength = 0.3f;

    static readonly Colour Shade = "#6B5FA0";

    static readonly Colour Sand = "#FFD07F";
    static readonly Colour Clay = "#F0A564";
    static readonly Colour Wood = "#B9713F";

    public static readonly Picture Windmill = Make("Windmill", () =>
        [
            (Parse("M 30 95 L 36 42 H 64 L 70 95 Z"), Colour.White),
            (Parse("M 30 44 Q 50 10 70 44 Z"), Palette.Danger),
            (Parse("M 43 95 V 80 Q 50 70 57 80 V 95 Z"), Wood),
            .. ((int[])[20, 110, 200, 290]).SelectMany<int, Part>(degrees =>
                [
                    (Box(-2, 0, 5, 46, 2).Transformed(50, 42, 1, degrees), Wood),
                    (Box(1, 12, 13, 33, 2).Transformed(50, 42, 1, degrees), Sand),
                ]
            ),
            (Circle(50, 42, 6), Wood),
        ]
    );

    public static readonly Picture Pyramids = Make("Pyramids", () =>
        [
            (Parse("M 46 95 L 74 46 L 102 95 Z"), Sand),
            (Parse("M 74 46 L 102 95 H 84 Z"), Clay),
            (Parse("M -2 95 L 40 20 L 82 95 Z"), Sand),
            (Parse("M 40 20 L 82 95 H 56 Z"), Clay),
        ]
    );

    /// <param name="getParts">Returns the parts of the picture, from the back to the front.</param>
    static Picture Make(string name, Func<Part[]> getParts) =>
        Picture.GetOrMake(
            $"Monument: {name}",
            PictureSize,
            PictureSize,
            drawing => Draw(drawing, getParts()),
            overhang: Overhang
        );

    static void Draw(DrawingContext drawing, Part[] parts)
    {
        var silhouette = parts
            .Select(part => part.Shape)
            .Aggregate((all, shape) => all.With(shape));
        var foot = silhouette.Intersect(Box(-Overhang, 87, PictureSize + 2 * Overhang, 9));
        drawing.DrawShadow(foot.Transformed(6, 0), Palette.Ink.WithAlpha(0.5f), 2.5f, 5);
        drawing.Stroke(silhouette, Colour.White, 2 * RimWidth);
        drawing.DrawInside(silhouette, () =>
        {
            foreach (var (shape, colour) in parts)
                DrawPart(drawing, shape, colour);
        });
    }

    /// <summary>Draws a part with a light and a shaded side, and its shadow on the parts behind it.</summary>
    static void DrawPart(DrawingContext drawing, Shape shape, Colour colour)
    {
        drawing.DrawShadow(shape, Palette.Ink.WithAlpha(0.3f), 1.5f, 3);
        drawing.Fill(shape, colour.Mix(Shade, ShadeStrength));
        drawing.DrawInside(shape, () =>
            drawing.Fill(
                shape.Transformed(-ShadeWidth, -ShadeWidth / 2),
                colour.Lighter(0.12f),
                colour
            )
        );
    }
}
