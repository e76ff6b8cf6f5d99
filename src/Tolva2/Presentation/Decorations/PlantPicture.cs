using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Picture of a plant, flag or building on the player's land, which stands on the middle of its lower edge, or of a field that
/// lies flat. All parts are white, and drawn over each other: sides and top in two shades of one colour, the roof in another one.
/// </summary>
/// <param name="Sides">The dark sides of the plant with its shadow on the ground, or the whole area of a field.</param>
sealed record PlantPicture(Picture Sides, Picture Top)
{
    /// <summary>The roof, or null for plants and flags.</summary>
    public Picture? Roof { get; private init; }

    /// <summary>The lit windows at night, in their own colour, or null for everything that has no windows.</summary>
    public Picture? Lights { get; private init; }

    /// <summary>Colour of the plant itself, or white for walls, flags, furrows and paving.</summary>
    Colour Colour { get; init; } = Colour.White;

    /// <summary>Colour of the plant on land that looks like <see cref="Colour"/>, which is mostly green land.</summary>
    Colour SecondColour { get; init; } = Colour.White;

    /// <summary>Whether this is a plant, not a flag or building.</summary>
    public bool IsPlant { get; private init; }

    /// <summary>Whether this lies on the land, in a lighter tone of its colour.</summary>
    public bool IsFlat { get; private init; }

    public static readonly Vector2 Size = new(84, 96);

    /// <summary>How far the sides reach below the top.</summary>
    const float Thickness = 6;
    const float Middle = 42;

    /// <summary>Greys that darken the colour of the walls and of the roof.</summary>
    static readonly Colour DoorShade = "#7C86AE";
    static readonly Colour RoofShade = "#B08C98";

    /// <summary>Grey for waves, and for the shadow below the upper shore of a lake.</summary>
    static readonly Colour WaterShade = "#D0D4E4";

    /// <summary>Grey for the front sides of a hill's terraces.</summary>
    static readonly Colour TerraceShade = "#AEB2C8";

    /// <summary>How far the light of a window reaches around it.</summary>
    const float LightRadius = 17;
    static readonly Colour LightColour = "#FFC933";

    const string TrunkPath = "M 42 60 L 42 84";

    /// <summary>How much of the land's colour is in everything on it, so that characters and pickups are stronger.</summary>
    const float LandShare = 0.2f;

    /// <summary>The same for fields. They are large, and more of the land's colour would make wheat look grey.</summary>
    const float LandShareInFields = 0.12f;

    const float SideDarkness = 0.25f;

    /// <summary>How much lighter than the land fields and squares are, and the furrows and paving on them.</summary>
    const float FlatLightness = 0.2f;
    const float MarkLightness = 0.38f;

    /// <summary>Resolution of fields and squares compared with that of the window. They are large, but have no fine details.</summary>
    const float FlatResolution = 0.6f;

    /// <summary>How many of all plants are flags instead.</summary>
    const float FlagShare = 0.05f;

    public static readonly PlantPicture Bush = MakePlant(
        "Bush",
        "#7CD67C",
        "#C4F2A2",
        24,
        DrawBush
    );
    public static readonly PlantPicture Grass = MakePlant(
        "Grass",
        "#74CF7E",
        "#C4F2A2",
        20,
        DrawGrass
    );
    public static readonly PlantPicture Fir = MakePlant(
        "Fir",
        "#2E9F79",
        "#17695F",
        24,
        DrawFir,
        TrunkPath
    );
    public static readonly PlantPicture Tree = MakePlant(
        "Tree",
        "#58C06C",
        "#2C9A6C",
        26,
        DrawTreetop,
        TrunkPath
    );

    /// <summary>Several trees that stand close together.</summary>
    public static readonly PlantPicture Grove = MakePlant(
        "Grove",
        "#58C06C",
        "#2C9A6C",
        36,
        DrawGrove
    );

    static readonly PlantPicture[] Plants = [Bush, Grass, Fir, Tree];

    static Shape Parcel => Shape.Box(3, 20, 78, 56, 9);

    /// <summary>A field with light furrows.</summary>
    public static readonly PlantPicture Field = MakeFlat("Field", Parcel, drawing =>
    {
        for (var x = 10; x < 84; x += 13)
            drawing.Fill(Shape.Box(x, 20, 6.5f, 56), Colour.White);
    });

    /// <summary>A field with rows of green bushes.</summary>
    public static readonly PlantPicture Orchard = MakeFlat("Orchard", Parcel, drawing =>
    {
        for (var y = 31; y < 72; y += 11)
        for (var x = 13; x < 80; x += 10)
        {
            drawing.Fill(Shape.Circle(x, y + 1.5f, 4), "#C4D2CC");
            drawing.Fill(Shape.Circle(x, y, 4), Colour.White);
        }
    }) with { Colour = Bush.Colour, SecondColour = Bush.SecondColour };

    /// <summary>The paved square in the middle of a town.</summary>
    public static readonly PlantPicture Square = MakeFlat(
        "Square",
        Shape.Circle(Middle, 48, 38),
        drawing =>
        {
            drawing.Stroke(Shape.Circle(Middle, 48, 33), Colour.White, 4);
            drawing.Fill(Shape.Circle(Middle, 48, 20), Colour.White);
        }
    );

    static Shape WheatArea =>
        Shape.Parse("M 9 25 Q 40 15 75 23 Q 84 47 77 72 Q 44 82 8 73 Q 1 50 9 25 Z");

    /// <summary>A broad field of ripe wheat with curved furrows.</summary>
    public static readonly PlantPicture Wheat = MakeFlat("Wheat", WheatArea, drawing =>
    {
        drawing.Fill(WheatArea, Colour.White);
        for (var x = -4; x < 84; x += 8)
            drawing.Stroke(Shape.Parse($"M {x} 10 Q {x + 12} 48 {x} 86"), "#F8E3BC", 3);
        drawing.Stroke(WheatArea, "#E6C88C", 2.5f);
    }) with { Colour = "#FFCB45", SecondColour = "#FFF0B8" };

    static Shape Shore =>
        Shape.Parse(
            "M 5 47 C 5 28 26 24 40 29 C 52 33 62 22 73 31 C 84 41 78 62 62 66 C 48 69 42 62 30 67 C 16 72 5 62 5 47 Z"
        );

    /// <summary>A lake in the tone of the land, with a shadow below its upper shore.</summary>
    public static readonly PlantPicture Lake = MakeFlat("Lake", Shore, drawing =>
    {
        drawing.Fill(Shore, WaterShade);
        drawing.DrawInside(Shore, () => drawing.Fill(Shore.Transformed(0, 3.5f), Colour.White));
        foreach (var (x, y) in ((float, float)[])[(18, 45), (44, 41), (60, 50), (32, 56)])
            drawing.Stroke(Shape.Parse($"M {x} {y} q 3 -2.5 6 0 q 3 2.5 6 0"), WaterShade, 1.6f);
        drawing.Stroke(Shore, Colour.White, 2);
    });

    /// <summary>A hill with two terraces.</summary>
    public static readonly PlantPicture Hill = MakeFlat(
        "Hill",
        Shape.Ellipse(Middle, 50, 40, 27),
        drawing =>
        {
            drawing.Fill(Shape.Ellipse(Middle, 50, 40, 27), TerraceShade);
            drawing.Fill(Shape.Ellipse(Middle, 45, 40, 26), "#DCE3F2");
            drawing.Fill(Shape.Ellipse(Middle, 45, 25, 15), TerraceShade);
            drawing.Fill(Shape.Ellipse(Middle, 41, 25, 15), Colour.White);
        }
    );

    static readonly Colour[] RoofColours = ["#FF7A59", "#FFD166", "#58B7E6", "#F7F9FF"];

    public static readonly PlantPicture Flag = Make("Flag", 14, DrawCloth, "M 30 88 L 30 22");

    public static readonly PlantPicture House = MakeBuilding(
        "House",
        Shape.Box(15, 48, 54, 34, 4),
        "M 9 50 L 22 24 L 62 24 L 75 50 Z",
        [(24, 58), (52, 58)]
    );
    public static readonly PlantPicture Cottage = MakeBuilding(
        "Cottage",
        Shape.Box(19, 48, 46, 34, 4),
        "M 12 50 L 42 21 L 72 50 Z",
        [(25, 59)]
    );
    public static readonly PlantPicture Tower = MakeBuilding(
        "Tower",
        Shape.Box(27, 34, 30, 48, 4),
        "M 20 36 L 42 5 L 64 36 Z",
        [(38, 44)]
    );
    public static readonly PlantPicture Church = MakeBuilding(
        "Church",
        Shape.Box(30, 52, 48, 30, 3).With(Shape.Box(9, 36, 25, 46, 3)),
        "M 6 37 L 21 6 L 37 37 Z M 38 53 L 44 36 L 74 36 L 81 53 Z",
        [(18, 46), (62, 60)]
    );
    public static readonly PlantPicture Castle = MakeBuilding(
        "Castle",
        Shape
            .Box(14, 50, 56, 32, 2)
            .With(Shape.Box(6, 38, 17, 44, 3))
            .With(Shape.Box(61, 38, 17, 44, 3))
            .With(Shape.Box(30, 28, 24, 40, 3)),
        "M 4 38 L 14.5 18 L 25 38 Z M 59 38 L 69.5 18 L 80 38 Z M 27 28 L 42 5 L 57 28 Z",
        [(12, 48), (67, 48), (39, 38)]
    );
    public static readonly PlantPicture Windmill = MakeBuilding(
        "Windmill",
        Shape.Parse("M 27 82 L 33 40 L 51 40 L 57 82 Z"),
        "M 31 41 Q 42 20 53 41 Z",
        [(39, 48)],
        sails: Shape.Parse("M 42 36 L 66 12 M 42 36 L 66 60 M 42 36 L 18 60 M 42 36 L 18 12")
    );

    static readonly PlantPicture[] Buildings = [House, Cottage, Tower];

    public static PlantPicture Pick(Dice dice) =>
        dice.Next() < FlagShare ? Flag : dice.Pick(Plants);

    public static PlantPicture PickBuilding(Dice dice) => dice.Pick(Buildings);

    /// <summary>Returns the colour of the top on land of this colour.</summary>
    public Colour GetColourOn(Colour land) =>
        IsFlat && Colour == Colour.White
            ? land.Lighter(MarkLightness)
            : (Colour.IsSimilarTo(land) ? SecondColour : Colour).Mix(
                land,
                IsFlat ? LandShareInFields : LandShare
            );

    /// <summary>Returns the colour of the sides on land of this colour, or that of a flat area below its marks.</summary>
    public Colour GetSideColourOn(Colour land) =>
        IsFlat ? land.Lighter(FlatLightness) : GetColourOn(land).Darker(SideDarkness);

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
    /// <param name="windows">Upper left corners of the windows.</param>
    /// <param name="sails">Lines along the sails of a windmill, or null.</param>
    static PlantPicture MakeBuilding(
        string name,
        Shape walls,
        string roof,
        (float X, float Y)[] windows,
        Shape? sails = null
    ) => Make(name, 30, (drawing, y) =>
        {
            drawing.Fill(walls.Transformed(0, y), Colour.White);
            drawing.Fill(Shape.Box(37, 65 + y, 10, 17, 4), DoorShade);
            foreach (var (windowX, windowY) in windows)
                drawing.Fill(Shape.Box(windowX, windowY + y, 7, 8, 2), DoorShade);
        }) with { Roof = Picture.GetOrMake($"{name} Roof", Size.X, Size.Y, drawing =>
            {
                var shape = Shape.Parse(roof);
                drawing.Stroke(shape.Transformed(0, 5), RoofShade, 5);
                drawing.Stroke(shape, Colour.White, 5);
                drawing.Fill(shape, Colour.White);
                if (sails is null)
                    return;
                drawing.Stroke(sails.Transformed(0, 3), RoofShade, 8);
                drawing.Stroke(sails, Colour.White, 8);
            }), Lights = Picture.GetOrMake($"{name} Lights", Size.X, Size.Y, drawing =>
            {
                foreach (var (x, y) in windows)
                    DrawLight(drawing, Shape.Box(x - 1.5f, y - 1, 10, 11, 2), new(x + 3.5f, y + 4));
                DrawLight(drawing, Shape.Box(37, 65, 10, 17, 4), new(Middle, 74));
            }) };

    static void DrawLight(DrawingContext drawing, Shape opening, Vector2 middle)
    {
        drawing.FillRadialGradient(
            Shape.Circle(middle.X, middle.Y, LightRadius),
            LightColour.WithAlpha(0.55f),
            LightColour.WithAlpha(0)
        );
        drawing.Fill(opening, LightColour);
    }

    /// <summary>Makes an area that lies on the land.</summary>
    /// <param name="drawMarks">Draws what is visible on the area.</param>
    static PlantPicture MakeFlat(string name, Shape area, Action<DrawingContext> drawMarks) =>
        new(
            Picture.GetOrMake(
                $"{name} Sides",
                Size.X,
                Size.Y,
                drawing => drawing.Fill(area, Colour.White),
                resolutionScale: FlatResolution
            ),
            Picture.GetOrMake(
                $"{name} Top",
                Size.X,
                Size.Y,
                drawing => drawing.DrawInside(area, () => drawMarks(drawing)),
                resolutionScale: FlatResolution
            )
        )
        {
            IsFlat = true,
        };

    static void DrawBush(DrawingContext drawing, float y)
    {
        foreach (
            var (x, top, radius) in ((float, float, float)[])
                [(26, 72, 13), (57, 73, 12), (42, 66, 17)]
        )
            drawing.Fill(Shape.Circle(x, top + y / 2, radius), Colour.White);
    }

    static void DrawGrove(DrawingContext drawing, float y)
    {
        (float X, float Y, float Radius)[] trees =
        [
            (47, 30, 16),
            (26, 38, 15),
            (65, 45, 14),
            (42, 54, 19),
            (18, 62, 13),
            (62, 68, 16),
            (35, 74, 14),
        ];
        foreach (var (x, top, radius) in trees)
        {
            drawing.Fill(Shape.Circle(x, top + 3 + y / 2, radius), "#C4D2CC");
            drawing.Fill(Shape.Circle(x, top + y / 2, radius), "#E9F0EC");
            drawing.Fill(
                Shape.Circle(x - radius / 6, top - radius / 5 + y / 2, radius * 0.68f),
                Colour.White
            );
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
