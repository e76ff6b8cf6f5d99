using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Picture of a plant, flag or building on the player's land, which stands on the middle of its lower edge. All parts are white,
/// and drawn over each other: sides and top in two shades of the land's colour, the roof in another colour.
/// </summary>
/// <param name="Sides">The dark sides of the plant, with its shadow on the ground.</param>
/// <param name="Lightness">How much lighter than the land the <paramref name="Top"/> is, from 0 to 1.</param>
sealed record PlantPicture(Picture Sides, Picture Top, float Lightness)
{
    /// <summary>The roof, or null for plants and flags.</summary>
    public Picture? Roof { get; private init; }

    /// <summary>Whether this is a plant, not a flag or building.</summary>
    public bool IsPlant { get; private init; }

    public static readonly Vector2 Size = new(84, 96);

    /// <summary>How far the sides reach below the top.</summary>
    const float Thickness = 6;
    const float Middle = 42;

    /// <summary>Greys that darken the colour of the walls and of the roof.</summary>
    static readonly Colour DoorShade = "#7C86AE";
    static readonly Colour RoofShade = "#B08C98";

    const string TrunkPath = "M 42 60 L 42 84";

    /// <summary>Plants are so faint that nobody mistakes them for pickups.</summary>
    const float PlantLightness = 0.3f;
    const float FlagLightness = 0.7f;
    const float WallLightness = 0.6f;

    /// <summary>How many of all plants are flags instead.</summary>
    const float FlagShare = 0.05f;

    static readonly PlantPicture[] Plants =
    [
        MakePlant("Flower", 20, DrawFlower),
        MakePlant("Grass", 20, DrawGrass),
        MakePlant("Fir", 24, DrawFir, TrunkPath),
        MakePlant("Tree", 26, DrawTreetop, TrunkPath),
    ];

    static readonly PlantPicture Flag = Make(
        "Flag",
        14,
        DrawCloth,
        FlagLightness,
        "M 30 88 L 30 22"
    );

    static readonly PlantPicture[] Buildings =
    [
        MakeBuilding("House", Shape.Box(17, 46, 50, 36, 4), "M 9 48 L 42 17 L 75 48 Z"),
        MakeBuilding("Tower", Shape.Box(27, 34, 30, 48, 4), "M 20 36 L 42 5 L 64 36 Z"),
    ];

    public static PlantPicture Pick(Dice dice) =>
        dice.Next() < FlagShare ? Flag : dice.Pick(Plants);

    public static PlantPicture PickBuilding(Dice dice) => dice.Pick(Buildings);

    static PlantPicture MakePlant(
        string name,
        float shadowRadius,
        Action<DrawingContext, float> draw,
        string? trunk = null
    ) => Make(name, shadowRadius, draw, PlantLightness, trunk) with { IsPlant = true };

    /// <param name="roof">SVG path of the roof.</param>
    static PlantPicture MakeBuilding(string name, Shape walls, string roof) =>
        Make(
            name,
            30,
            (drawing, y) =>
            {
                drawing.Fill(walls.Transformed(0, y), Colour.White);
                drawing.Fill(Shape.Box(36, 62 + y, 12, 20, 5), DoorShade);
            },
            WallLightness
        ) with
        {
            Roof = Picture.GetOrMake($"{name} Roof", Size.X, Size.Y, drawing =>
            {
                var shape = Shape.Parse(roof);
                drawing.Stroke(shape.Transformed(0, 5), RoofShade, 7);
                drawing.Stroke(shape, Colour.White, 7);
                drawing.Fill(shape, Colour.White);
            }),
        };

    static void DrawFlower(DrawingContext drawing, float y)
    {
        for (var degrees = -90; degrees < 270; degrees += 72)
        {
            var petal = new Vector2(Middle, 67 + y) + Maths.Direction(degrees) * 13;
            drawing.Fill(Shape.Circle(petal.X, petal.Y, 8.5f), Colour.White);
        }
    }

    static void DrawGrass(DrawingContext drawing, float y)
    {
        foreach (
            var blade in (string[])
                ["M 38 84 Q 34 68 22 60", "M 46 84 Q 50 68 62 60", "M 42 84 L 42 52"]
        )
            drawing.Stroke(Shape.Parse(blade).Transformed(0, y), Colour.White, 11);
    }

    static void DrawFir(DrawingContext drawing, float y)
    {
        foreach (
            var (top, halfWidth, bottom) in ((float, float, float)[])[(38, 21, 70), (18, 16, 46)]
        )
        {
            var tier = Shape.Polygon(
                new(Middle, top + y),
                new(Middle + halfWidth, bottom + y),
                new(Middle - halfWidth, bottom + y)
            );
            drawing.Stroke(tier, Colour.White, 9);
            drawing.Fill(tier, Colour.White);
        }
    }

    static void DrawTreetop(DrawingContext drawing, float y) =>
        drawing.Fill(Shape.Circle(Middle, 38 + y, 28), Colour.White);

    static void DrawCloth(DrawingContext drawing, float y) =>
        drawing.Fill(
            Shape.Parse("M 33 20 Q 50 12 72 30 Q 54 36 33 52 Z").Transformed(0, y),
            Colour.White
        );

    /// <param name="draw">Draws the top, moved down by the given distance.</param>
    /// <param name="stem">SVG path of the trunk or pole, which belongs to the sides, or null.</param>
    static PlantPicture Make(
        string name,
        float shadowRadius,
        Action<DrawingContext, float> draw,
        float lightness,
        string? stem = null
    ) => new(Picture.GetOrMake($"{name} Sides", Size.X, Size.Y, drawing =>
            {
                drawing.FillRadialGradient(
                    Shape.Ellipse(Middle + 3, Size.Y - 9, shadowRadius * 1.2f, 9),
                    Palette.Ink.WithAlpha(0.4f),
                    Palette.Ink.WithAlpha(0)
                );
                if (stem is not null)
                    drawing.Stroke(Shape.Parse(stem), Colour.White, 8);
                draw(drawing, Thickness);
            }), Picture.GetOrMake($"{name} Top", Size.X, Size.Y, drawing => draw(drawing, 0)), lightness);
}
