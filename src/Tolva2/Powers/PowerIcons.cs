using System.Globalization;
using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>Draws the icons of powers as thick toys, from the parts that data/powers.json lists.</summary>
static class PowerIcons
{
    const float Size = 100;
    const float EdgeWidth = 6;

    /// <summary>How much lower the dark edge reaches at the bottom, so that each part looks thick.</summary>
    const float Thickness = 3;

    const string CharacterPartName = "Cube";

    /// <summary>Multiplied with the square of a part's colour, which keeps dark edges as colourful as the part.</summary>
    static readonly Colour EdgeShade = "#B4B4D2";

    public static Picture Get(PowerType type, IReadOnlyList<string> parts) =>
        Picture.GetOrMake(
            $"Power {type}",
            Size,
            Size,
            drawing =>
            {
                foreach (var part in parts)
                    DrawPart(drawing, part);
            },
            overhang: EdgeWidth
        );

    static void DrawPart(DrawingContext drawing, string part)
    {
        var (kind, rest) = (part[..part.IndexOf(' ')], part[(part.IndexOf(' ') + 1)..]);
        if (kind == CharacterPartName)
            DrawCharacter(drawing, rest);
        else if (Colour.FromHex(kind) is { A: < 1 } light)
            drawing.Fill(Shape.Parse(rest), light);
        else
            DrawThickShape(drawing, Shape.Parse(rest), kind);
    }

    static void DrawThickShape(DrawingContext drawing, Shape shape, Colour colour)
    {
        var edge = colour * colour * EdgeShade;
        drawing.Stroke(shape.Transformed(0, Thickness), edge, EdgeWidth);
        drawing.Stroke(shape, edge, EdgeWidth);
        drawing.Fill(shape, colour.Lighter(0.25f), colour);
    }

    /// <param name="place">Middle of the character, and its size as a fraction of the icon.</param>
    static void DrawCharacter(DrawingContext drawing, string place)
    {
        float[] numbers =
        [
            .. place.Split(' ').Select(number => float.Parse(number, CultureInfo.InvariantCulture)),
        ];
        var (x, y, scale) = (numbers[0], numbers[1], numbers[2]);
        drawing.DrawAt(
            new Vector2(x, y) - new Vector2(Size / 2 * scale),
            () =>
            {
                drawing.Stroke(CharacterCubePicture.Outline, Colour.White, EdgeWidth / scale);
                drawing.DrawCube(Palette.PlayerBlue);
                drawing.DrawCubeFace(Palette.PlayerBlue);
            },
            scale
        );
    }
}
