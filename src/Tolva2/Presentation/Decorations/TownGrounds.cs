using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Grounds on which the houses of a town or a castle stand on the player's land, and the flags of castles.</summary>
static class TownGrounds
{
    static readonly Colour Stone = "#F3E3C4";
    static readonly Colour StoneSide = "#C9A878";
    static readonly Colour Grass = "#9CD88C";
    static readonly Colour Water = "#4FD8D4";
    static readonly Colour DeepWater = "#35C3CC";
    const float Thickness = 4;

    /// <summary>A low hill with a paved top.</summary>
    public static readonly PlantPicture Hill = Make(
        "Hill",
        Shape.Parse(
            "M 8 48 C 8 33 24 31 40 29 C 58 27 77 32 77 47 C 77 61 62 64 45 66 C 26 68 8 63 8 48 Z"
        ),
        DrawPaving
    );

    /// <summary>A market place with stalls, in front of which no houses stand.</summary>
    public static readonly PlantPicture Market = Make(
        "Market",
        Shape.Parse(
            "M 13 25 H 71 Q 77 25 77 31 V 56 Q 77 61 72 62 L 60 71 Q 57 73 53 73 H 31 Q 27 73 24 71 L 12 62 Q 7 60 7 55 V 31 Q 7 25 13 25 Z"
        ),
        drawing =>
        {
            DrawPaving(drawing);
            DrawStall(drawing, 30, 57, Palette.Danger);
            DrawStall(drawing, 42, 63, Palette.Gold);
            DrawStall(drawing, 54, 57, "#4FB888");
        }
    );

    /// <summary>An island in a moat, with a bridge.</summary>
    public static readonly PlantPicture Moat = Make(
        "Moat",
        Shape.Ellipse(42, 48, 36, 24),
        drawing =>
        {
            drawing.Fill(Shape.Ellipse(42, 48, 33.5f, 21.5f), DeepWater);
            drawing.Fill(Shape.Ellipse(42, 49.5f, 33, 20), Water);
            drawing.Fill(Shape.Ellipse(42, 49, 25.5f, 14.5f), StoneSide);
            drawing.Fill(Shape.Ellipse(42, 46.5f, 25.5f, 14.5f), Grass);
            drawing.Fill(Shape.Box(37.5f, 52, 9, 20, 1), StoneSide);
            drawing.Fill(Shape.Box(38.5f, 46, 7, 26, 1), Stone);
        }
    );

    public static readonly PlantPicture Flag = PlantPicture.MakeStanding(
        "Flag",
        drawing =>
            SlantedShadow.Draw(drawing, Shape.Ellipse(42, 86, 6, 2.7f), height: 70, Colour.White),
        (drawing, y) =>
            drawing.Fill(
                Shape.Parse("M 33 20 Q 50 12 72 30 Q 54 36 33 52 Z").Transformed(0, y),
                Colour.White
            ),
        "M 30 88 V 22"
    );

    static PlantPicture Make(string name, Shape top, Action<DrawingContext> draw) =>
        new(
            name,
            drawing => drawing.Fill(top.Transformed(0, Thickness), Colour.White),
            drawing =>
            {
                drawing.Fill(top, Stone);
                drawing.DrawInside(top, () => draw(drawing));
            }
        )
        {
            IsFlat = true,
            CarriesBuildings = true,
            OwnColours = (StoneSide, Colour.White),
            DrawShadow = drawing => drawing.Fill(top.Transformed(3, Thickness + 3), Colour.White),
        };

    /// <summary>Draws a few slightly darker stones. They lie in rows, each of which is moved aside.</summary>
    static void DrawPaving(DrawingContext drawing)
    {
        for (var row = 0; row < 14; row++)
        for (var column = row % 3; column < 16; column += 3 + row % 2)
            drawing.Fill(
                Shape.Box(column * 5.6f + row % 2 * 2.8f, 25 + row * 3.4f, 4.8f, 2.6f, 0.8f),
                Stone.Darker(0.06f)
            );
    }

    /// <summary>Draws the striped roof of a stall, seen from above.</summary>
    static void DrawStall(DrawingContext drawing, float x, float y, Colour colour)
    {
        drawing.Fill(Shape.Box(x - 3.6f, y - 1, 9, 5.4f, 1), StoneSide);
        for (var stripe = 0; stripe < 4; stripe++)
            drawing.Fill(
                Shape.Box(x - 4.4f + stripe * 2.2f, y - 3, 2.2f, 5.4f),
                stripe % 2 == 0 ? colour : Colour.White
            );
    }
}
