using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Picture of a plant, flag or building on the player's land, which stands on the middle of its lower edge. All parts are white,
/// and drawn over each other: sides and top in two shades of one colour, the roof in another colour.
/// </summary>
/// <param name="Sides">The dark sides of the plant, with its shadow on the ground.</param>
sealed record PlantPicture(Picture Sides, Picture Top)
{
    /// <summary>The roof, or null for plants and flags.</summary>
    public Picture? Roof { get; private init; }

    /// <summary>Colour of the plant itself, or white for walls and flags.</summary>
    Colour Colour { get; init; } = Colour.White;

    /// <summary>Colour of the plant on land that looks like <see cref="Colour"/>, which is mostly green land.</summary>
    Colour SecondColour { get; init; } = Colour.White;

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

    /// <summary>How much of the land's colour is in everything on it, so that characters and pickups are stronger.</summary>
    const float LandShare = 0.16f;

    /// <summary>How many of all plants are flags instead.</summary>
    const float FlagShare = 0.05f;

    static readonly PlantPicture Flower = MakePlant("Flower", "#FFC9DD", "#FFF6E4", 20, DrawFlower);
    static readonly PlantPicture Grass = MakePlant("Grass", "#74CF7E", "#C4F2A2", 20, DrawGrass);
    static readonly PlantPicture Fir = MakePlant(
        "Fir",
        "#2E9F79",
        "#17695F",
        24,
        DrawFir,
        TrunkPath
    );
    static readonly PlantPicture Tree = MakePlant(
        "Tree",
        "#58C06C",
        "#FF94C4",
        26,
        DrawTreetop,
        TrunkPath
    );

    static readonly PlantPicture[] Plants = [Flower, Grass, Fir, Tree];
    static readonly PlantPicture[] MeadowPlants = [Flower, Flower, Grass];
    static readonly PlantPicture[] ForestPlants = [Fir, Tree, Tree];

    static readonly Colour[] RoofColours = ["#FF7A59", "#FFD166", "#F7F9FF", "#7BE0C3"];

    static readonly PlantPicture Flag = Make("Flag", 14, DrawCloth, "M 30 88 L 30 22");

    static readonly PlantPicture[] Buildings =
    [
        MakeBuilding("House", Shape.Box(17, 46, 50, 36, 4), "M 9 48 L 42 17 L 75 48 Z"),
        MakeBuilding("Tower", Shape.Box(27, 34, 30, 48, 4), "M 20 36 L 42 5 L 64 36 Z"),
    ];

    public static PlantPicture Pick(Dice dice) =>
        dice.Next() < FlagShare ? Flag : dice.Pick(Plants);

    public static PlantPicture PickForMeadow(Dice dice) =>
        dice.Next() < FlagShare ? Flag : dice.Pick(MeadowPlants);

    public static PlantPicture PickForForest(Dice dice) => dice.Pick(ForestPlants);

    public static PlantPicture PickBuilding(Dice dice) => dice.Pick(Buildings);

    /// <summary>Returns the colour of the top on land of this colour.</summary>
    public Colour GetColourOn(Colour land) =>
        (Colour.IsSimilarTo(land) ? SecondColour : Colour).Mix(land, LandShare);

    /// <summary>Returns two colours for roofs that differ from the colour of the land, if there are two.</summary>
    public static (Colour First, Colour Second) GetRoofColoursOn(Colour land)
    {
        Colour? first = null;
        foreach (var colour in RoofColours)
        {
            if (colour.IsSimilarTo(land))
                continue;
            if (first is { } found)
                return (found, colour);
            first = colour;
        }
        return (first ?? RoofColours[0], first ?? RoofColours[0]);
    }

    static PlantPicture MakePlant(
        string name,
        Colour colour,
        Colour secondColour,
        float shadowRadius,
        Action<DrawingContext, float> draw,
        string? trunk = null
    ) =>
        Make(name, shadowRadius, draw, trunk) with
        {
            Colour = colour,
            SecondColour = secondColour,
            IsPlant = true,
        };

    /// <param name="roof">SVG path of the roof.</param>
    static PlantPicture MakeBuilding(string name, Shape walls, string roof) =>
        Make(name, 30, (drawing, y) =>
        {
            drawing.Fill(walls.Transformed(0, y), Colour.White);
            drawing.Fill(Shape.Box(36, 62 + y, 12, 20, 5), DoorShade);
        }) with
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
        // Several small ones, because a large one would look like a pickup.
        foreach (var (x, top) in ((float, float)[])[(22, 70), (42, 58), (60, 74), (38, 80)])
            drawing.Fill(Shape.Circle(x, top + y / 3, 6.5f), Colour.White);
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
            }), Picture.GetOrMake($"{name} Top", Size.X, Size.Y, drawing => draw(drawing, 0)));
}
