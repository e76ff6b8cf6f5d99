using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Pictures of a parasol, a boat and a flagpole.</summary>
static class FestivePictures
{
    static readonly Colour Wood = "#A8693C";

    public static Picture Parasol() => Picture.GetOrMake("Parasol", 120, 150, drawing =>
        {
            drawing.Stroke(Shape.Polygon(new(60, 40), new(60, 142)), Wood.Lighter(0.3f), 8);
            var roof = Shape.Parse(
                "M 4 72 Q 8 14 60 10 Q 112 14 116 72 Q 88 58 60 72 Q 32 58 4 72 Z"
            );
            drawing.Fill(roof.Transformed(0, 7), Palette.Danger.Darker(0.35f));
            drawing.Fill(roof, Palette.Danger.Lighter(0.2f), Palette.Danger);
            drawing.DrawInside(roof, () =>
                drawing.Fill(
                    Shape.Parse("M 60 10 Q 30 30 30 80 H 90 Q 90 30 60 10 Z"),
                    Colour.White
                )
            );
        });

    /// <summary>Sailing boat with the foam around it.</summary>
    public static Picture Boat(Colour colour) =>
        Picture.GetOrMake($"Toy boat {colour.ToHex()}", 150, 150, drawing =>
        {
            drawing.Fill(Shape.Ellipse(70, 132, 68, 13), Colour.White.WithAlpha(0.35f));
            drawing.Fill(Shape.Ellipse(78, 130, 50, 9), Colour.White.WithAlpha(0.6f));
            var hull = Shape.Parse("M 26 98 H 128 Q 126 130 100 132 H 54 Q 32 130 26 98 Z");
            drawing.Fill(hull, colour.Lighter(0.15f), colour.Darker(0.2f));
            drawing.Fill(Shape.Box(22, 92, 110, 13, 6), Colour.White);
            drawing.Stroke(Shape.Polygon(new(72, 14), new(72, 94)), Wood, 7);
            drawing.Fill(Shape.Parse("M 80 16 Q 124 50 122 86 H 80 Z"), Colour.White, "#DCE9FB");
            drawing.Fill(Shape.Parse("M 64 28 Q 40 56 34 86 H 64 Z"), colour.Lighter(), colour);
        });

    /// <summary>Pole for a large flag, with a golden ball on top.</summary>
    public static Picture LongFlagPole => Picture.GetOrMake("Long flag pole", 52, 760, drawing =>
        {
            drawing.Fill(
                Shape.Box(13, 20, 26, 740, 13),
                Palette.Ink.Lighter(0.45f),
                Palette.Ink.Lighter(0.2f)
            );
            drawing.Fill(Shape.Circle(26, 26, 26), Palette.Gold);
        });
}
