using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Fields and meadows, which lie flat on land.</summary>
static class LandAreas
{
    const float FieldRounding = 5;
    const float RidgeSpacing = 5.5f;
    const float RidgeWidth = 3.3f;

    /// <summary>Opacity of fields, and of the ridges that are drawn over them.</summary>
    const float FieldOpacity = 0.25f;
    const float RidgeOpacity = 0.45f;

    public static readonly PlantPicture FourFields = MakeFields(
        "Four fields",
        new("M 9 23 L 36 16 L 39 42 L 8 46 Z", 80, IsLight: true),
        new("M 45 15 L 76 21 L 74 41 L 46 42 Z", 8),
        new("M 9 54 L 39 50 L 42 78 L 15 74 Z", -8),
        new("M 48 50 L 75 49 L 70 74 L 50 79 Z", 100, IsLight: true)
    );

    public static readonly PlantPicture LongFields = MakeFields(
        "Long fields",
        new("M 10 32 L 28 22 L 33 70 L 16 75 Z", 82),
        new("M 35 20 L 51 16 L 54 62 L 40 68 Z", 82, IsLight: true),
        new("M 59 16 L 76 23 L 75 56 L 61 60 Z", 82),
        new("M 42 76 L 73 64 L 68 78 L 48 83 Z", -18, IsLight: true)
    );

    public static readonly PlantPicture BroadFields = MakeFields(
        "Broad fields",
        new("M 9 36 Q 26 21 49 18 L 53 47 L 11 55 Z", 70, IsLight: true),
        new("M 57 18 L 76 28 L 75 49 L 61 47 Z", 100),
        new("M 13 63 L 43 56 L 45 79 L 20 77 Z", -10),
        new("M 51 55 L 74 57 L 67 76 L 52 79 Z", 10, IsLight: true)
    );

    public static readonly PlantPicture TerracedFields = MakeFields(
        "Terraced fields",
        new("M 14 24 Q 30 10 48 17 Q 62 23 76 15 L 78 31 Q 62 39 47 33 Q 30 27 16 39 Z", 4),
        new(
            "M 9 47 Q 30 34 47 41 Q 62 47 79 39 L 76 54 Q 62 61 46 55 Q 30 49 11 60 Z",
            4,
            IsLight: true
        ),
        new("M 15 68 Q 31 57 46 63 Q 59 69 72 62 L 66 77 Q 56 83 45 77 Q 32 72 20 81 Z", 4)
    );

    public static readonly PlantPicture RoundFields = MakeFields(
        "Round fields",
        new("M 38 17 A 31 31 0 0 0 38 79 Z", 0, IsLight: true),
        new("M 46 17 A 31 31 0 0 1 75 44 H 46 Z", 45),
        new("M 46 52 H 75 A 31 31 0 0 1 46 79 Z", -45, IsLight: true)
    );

    public static readonly PlantPicture FlowerMeadow = MakeMeadow(
        "Flower meadow",
        [(14, 30), (66, 66), (28, 74)],
        [(30, 26), (41, 20), (43, 32), (56, 42), (67, 48), (55, 55), (44, 80)]
    );

    public static readonly PlantPicture GrassMeadow = MakeMeadow(
        "Grass meadow",
        [(20, 28), (35, 36), (60, 24), (68, 70), (52, 62), (22, 68)],
        [(46, 46)]
    );

    /// <summary>Makes a meadow without an edge, which looks like a part of the land.</summary>
    /// <param name="tufts">Feet of tufts of grass.</param>
    /// <param name="flowers">Middles of flowers, which are lighter than the grass.</param>
    static PlantPicture MakeMeadow(
        string name,
        (float X, float Y)[] tufts,
        (float X, float Y)[] flowers
    ) =>
        new(
            name,
            drawing =>
            {
                foreach (var (x, y) in tufts)
                    drawing.Stroke(
                        Shape.Parse("M -5 -5 L -1.5 0 M 0 -8 V 0 M 5 -5 L 1.5 0").Transformed(x, y),
                        Colour.White,
                        2.4f
                    );
            },
            drawing =>
            {
                foreach (var (x, y) in flowers)
                    drawing.DrawPetals(new(x, y), 2.7f, 1.8f, Colour.White, degrees: 0);
            }
        )
        {
            IsFlat = true,
        };

    static PlantPicture MakeFields(string name, params Field[] fields)
    {
        return new(
            name,
            drawing => DrawFields(drawing, isLight: false),
            drawing => DrawFields(drawing, isLight: true)
        )
        {
            IsFlat = true,
            HasDarkSides = true,
        };

        void DrawFields(DrawingContext drawing, bool isLight)
        {
            foreach (var field in fields.Where(field => field.IsLight == isLight))
                DrawField(drawing, field);
        }
    }

    static void DrawField(DrawingContext drawing, Field field)
    {
        var sharp = Shape.Parse(field.Outline);
        var outline = sharp.With(sharp.Stroked(FieldRounding));
        drawing.Fill(outline, Colour.White.WithAlpha(FieldOpacity));
        drawing.DrawInside(outline, () => DrawRidges(drawing, field.Angle));
    }

    static void DrawRidges(DrawingContext drawing, float degrees)
    {
        var middle = PlantPicture.Size / 2;
        var (along, across) = (Maths.Direction(degrees), Maths.Direction(degrees + 90));
        for (var distance = -middle.Y; distance < middle.Y; distance += RidgeSpacing)
        {
            var ridge = middle + across * distance;
            drawing.Stroke(
                Shape.Polygon(ridge - along * middle.Y, ridge + along * middle.Y),
                Colour.White.WithAlpha(RidgeOpacity),
                RidgeWidth
            );
        }
    }

    /// <param name="Outline">SVG path.</param>
    /// <param name="Angle">Direction of the ridges, in degrees.</param>
    readonly record struct Field(string Outline, float Angle, bool IsLight = false);
}
