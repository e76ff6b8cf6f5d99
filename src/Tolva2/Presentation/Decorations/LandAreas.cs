using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Fields, lakes and other areas that lie flat on the player's land.</summary>
static class LandAreas
{
    /// <summary>Grey for waves, and for the shadow below the upper shore of a lake.</summary>
    static readonly Colour WaterShade = "#D0D4E4";

    /// <summary>Colour of ripe wheat, and its colour on land that is just as yellow.</summary>
    static readonly Colour WheatColour = "#FFCB45";
    static readonly Colour PaleWheatColour = "#FFF0B8";
    static readonly Colour FurrowShade = "#F8E3BC";

    static Shape Parcel => Shape.Box(3, 20, 78, 56, 9);

    /// <summary>A small field of ripe wheat with straight furrows.</summary>
    public static readonly PlantPicture Field = Make("Field", Parcel, drawing =>
    {
        drawing.Fill(Parcel, Colour.White);
        for (var x = 10; x < 84; x += 13)
            drawing.Fill(Shape.Box(x, 20, 5, 56), FurrowShade);
    }) with { Colour = WheatColour, SecondColour = PaleWheatColour };

    /// <summary>A field with rows of green bushes.</summary>
    public static readonly PlantPicture Orchard = Make("Orchard", Parcel, drawing =>
    {
        for (var y = 31; y < 72; y += 11)
        for (var x = 13; x < 80; x += 10)
        {
            drawing.Fill(Shape.Circle(x, y + 1.5f, 4), "#C4D2CC");
            drawing.Fill(Shape.Circle(x, y, 4), Colour.White);
        }
    }) with { Colour = LandPlants.Bush.Colour, SecondColour = LandPlants.Bush.SecondColour };

    /// <summary>The paved square in the middle of a town.</summary>
    public static readonly PlantPicture Square = Make(
        "Square",
        Shape.Circle(PlantPicture.Middle, 48, 38),
        drawing =>
        {
            drawing.Stroke(Shape.Circle(PlantPicture.Middle, 48, 33), Colour.White, 4);
            drawing.Fill(Shape.Circle(PlantPicture.Middle, 48, 20), Colour.White);
        }
    );

    static Shape WheatArea =>
        Shape.Parse("M 9 25 Q 40 15 75 23 Q 84 47 77 72 Q 44 82 8 73 Q 1 50 9 25 Z");

    /// <summary>A broad field of ripe wheat with curved furrows.</summary>
    public static readonly PlantPicture Wheat = Make("Wheat", WheatArea, drawing =>
    {
        drawing.Fill(WheatArea, Colour.White);
        for (var x = -4; x < 84; x += 8)
            drawing.Stroke(Shape.Parse($"M {x} 10 Q {x + 12} 48 {x} 86"), FurrowShade, 3);
        drawing.Stroke(WheatArea, "#E6C88C", 2.5f);
    }) with { Colour = WheatColour, SecondColour = PaleWheatColour };

    static Shape Shore =>
        Shape.Parse(
            "M 5 47 C 5 28 26 24 40 29 C 52 33 62 22 73 31 C 84 41 78 62 62 66 C 48 69 42 62 30 67 C 16 72 5 62 5 47 Z"
        );

    /// <summary>A lake with a shadow below its upper shore.</summary>
    public static readonly PlantPicture Lake = Make("Lake", Shore, drawing =>
    {
        drawing.Fill(Shore, WaterShade);
        drawing.DrawInside(Shore, () => drawing.Fill(Shore.Transformed(0, 3.5f), Colour.White));
        foreach (var (x, y) in ((float, float)[])[(18, 45), (44, 41), (60, 50), (32, 56)])
            drawing.Stroke(Shape.Parse($"M {x} {y} q 3 -2.5 6 0 q 3 2.5 6 0"), WaterShade, 1.6f);
        drawing.Stroke(Shore, Colour.White, 2);
    }) with { Colour = "#6FDCEB", SecondColour = "#C4F4F6" };

    /// <summary>A low hill that rises out of the land without an edge, light above and in its own shade below.</summary>
    public static readonly PlantPicture Hill = new(
        "Hill",
        drawing =>
        {
            var slope = Shape.Ellipse(PlantPicture.Middle, 51, 34, 20);
            drawing.DrawShadow(slope.Without(slope.Transformed(-3, -10)), Colour.White, 3.5f, 0);
        },
        drawing =>
        {
            drawing.DrawShadow(
                Shape.Ellipse(PlantPicture.Middle - 1, 44, 30, 14),
                Colour.White.WithAlpha(0.35f),
                4,
                0
            );
            drawing.DrawShadow(
                Shape.Ellipse(PlantPicture.Middle - 5, 40, 18, 7),
                Colour.White.WithAlpha(0.4f),
                5,
                0
            );
        }
    )
    {
        IsFlat = true,
        HasDarkSides = true,
    };

    /// <param name="drawMarks">Draws what is visible on the area.</param>
    static PlantPicture Make(string name, Shape area, Action<DrawingContext> drawMarks) =>
        new(
            name,
            drawing => drawing.Fill(area, Colour.White),
            drawing => drawing.DrawInside(area, () => drawMarks(drawing))
        )
        {
            IsFlat = true,
        };
}
