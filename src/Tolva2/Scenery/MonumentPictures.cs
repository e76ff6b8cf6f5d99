using Tolva2.Ui;
using static Tolva2.Engine.Shape;
using Part = (Tolva2.Engine.Shape Shape, Tolva2.Engine.Colour Colour);

namespace Tolva2.Scenery;

/// <summary>Famous buildings, statues and mountains, bold enough to be recognised at a height of 50 pixels.</summary>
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

    static readonly Colour Stone = "#FFF3DC";
    static readonly Colour Sand = "#FFD07F";
    static readonly Colour Clay = "#F0A564";
    static readonly Colour Wood = "#B9713F";
    static readonly Colour Slate = "#6C7CC0";
    static readonly Colour Copper = "#6FE0BE";
    static readonly Colour Sky = "#4FB7FF";

    /// <summary>Colour of windows and eyes.</summary>
    static readonly Colour Opening = "#55618F";

    public static readonly Picture TorchStatue = Make("Torch statue", () =>
        [
            (Parse("M 58 48 L 66 20 H 74 L 66 54 Z"), Copper),
            (Box(62, 12, 16, 9, 3), Palette.Gold),
            (Parse("M 62 12 Q 62 4 71 -4 Q 79 4 78 12 Z"), Palette.Amber),
            (Star(48, 30, 17, 9, 9), Copper),
            (Parse("M 34 76 C 34 58 36 48 42 42 H 58 C 64 52 66 62 66 76 Z"), Copper),
            (Circle(48, 32, 10), Copper.Lighter()),
            (Box(32, 50, 13, 17, 2), Stone),
            (Box(30, 74, 40, 12, 3), Stone),
            (Box(24, 83, 52, 12, 3), Sand),
        ]
    );

    /// <summary>A tree whose crown has the shape of a leaf.</summary>
    public static readonly Picture MapleTree = Make("Maple tree", () =>
        [
            (Box(45, 62, 11, 33, 4), Wood),
            (
                Parse(
                    "M 50 0 L 59 15 L 69 11 L 67 32 L 80 21 L 83 29 L 97 27 L 90 43 L 96 49 L 74 66 L 77 75 L 50 71 L 23 75 L 26 66 L 4 49 L 10 43 L 3 27 L 17 29 L 20 21 L 33 32 L 31 11 L 41 15 Z"
                ),
                Palette.Danger
            ),
            (
                Parse(
                    "M 50 0 V 71 L 23 75 L 26 66 L 4 49 L 10 43 L 3 27 L 17 29 L 20 21 L 33 32 L 31 11 L 41 15 Z"
                ),
                Palette.Danger.Lighter(0.15f)
            ),
        ]
    );

    public static readonly Picture StepPyramid = Make("Step pyramid", () =>
        [
            (Box(34, 22, 32, 20, 2), Stone),
            (Box(30, 16, 40, 9, 3), Palette.Danger),
            (Box(45, 29, 10, 12, 2), Opening),
            (Box(25, 40, 50, 16, 3), Clay),
            (Box(14, 54, 72, 18, 3), Clay),
            (Box(2, 70, 96, 25, 3), Clay),
            (Parse("M 43 41 H 57 L 64 95 H 36 Z"), Stone),
            (
                Parse("M 41 54 H 59 V 58 H 41 Z M 39 68 H 61 V 72 H 39 Z M 37 82 H 63 V 86 H 37 Z"),
                Sand
            ),
        ]
    );

    public static readonly Picture Llama = Make("Llama", () =>
        [
            (Parse("M 62 6 L 66 -4 L 72 6 Z M 72 6 L 77 -4 L 81 6 Z"), Stone),
            (
                Parse(
                    "M 16 95 V 62 C 10 58 12 44 24 44 H 54 C 58 34 56 22 60 12 Q 64 3 76 4 L 90 10 Q 96 18 88 22 L 78 23 C 76 36 78 52 74 66 V 95 H 60 V 74 H 32 V 95 Z"
                ),
                Stone
            ),
            (Parse("M 26 42 H 50 V 66 H 26 Z"), Palette.Danger),
            (Parse("M 26 48 H 50 V 53 H 26 Z M 26 58 H 50 V 62 H 26 Z"), Palette.Gold),
            (Parse("M 57 28 L 77 30 V 37 L 56 35 Z"), Palette.PlayerBlue),
            (Circle(75, 13, 3), Opening),
        ]
    );

    public static readonly Picture HillStatue = Make("Hill statue", () =>
        [
            (Parse("M 6 95 C 18 74 28 60 50 60 C 72 60 82 74 94 95 Z"), Palette.Green),
            (Parse("M 8 20 H 92 V 31 L 60 36 H 40 L 8 31 Z"), Stone),
            (Parse("M 40 66 L 42 22 H 58 L 60 66 Z"), Stone),
            (Circle(50, 11, 9), Stone),
            (Box(36, 62, 28, 10, 3), Sand),
        ]
    );

    public static readonly Picture ClockTower = Make("Clock tower", () =>
        [
            (Parse("M 28 26 L 42 14 L 50 -4 L 58 14 L 72 26 Z"), Slate),
            (Box(34, 48, 32, 47, 2), Sand),
            (Parse("M 41 60 H 46 V 84 H 41 Z M 54 60 H 59 V 84 H 54 Z"), Clay),
            (Box(28, 24, 44, 32, 4), Sand),
            (Circle(50, 40, 13), Colour.White),
            (Parse("M 48 31 H 52 V 38 H 58 V 42 H 48 Z"), Opening),
            (Box(28, 86, 44, 9, 3), Clay),
        ]
    );

    public static readonly Picture IronTower = Make("Iron tower", () =>
        [
            (Box(47, -3, 6, 20, 3), Clay),
            (
                Parse(
                    "M 43 12 H 57 C 58 50 68 76 84 95 H 64 C 62 82 57 78 50 78 C 43 78 38 82 36 95 H 16 C 32 76 42 50 43 12 Z"
                ),
                Clay
            ),
            (Parse("M 50 17 L 54 25 L 50 33 L 46 25 Z M 50 42 L 56 49 L 50 56 L 44 49 Z"), Opening),
            (Box(39, 33, 22, 7, 3), Sand),
            (Box(31, 58, 38, 9, 3), Sand),
        ]
    );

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

    public static readonly Picture Castle = Make("Castle", () =>
        [
            (Box(41, 26, 20, 50, 2), Stone),
            (Parse("M 36 28 L 51 -4 L 66 28 Z"), Palette.Danger),
            (Box(10, 46, 20, 49, 2), Stone),
            (Parse("M 5 48 L 20 20 L 35 48 Z"), Palette.Danger),
            (Box(72, 46, 20, 49, 2), Stone),
            (Parse("M 67 48 L 82 20 L 97 48 Z"), Palette.Danger),
            (Parse("M 26 95 V 58 H 35 V 64 H 46 V 58 H 56 V 64 H 67 V 58 H 76 V 95 Z"), Stone),
            (Parse("M 42 95 V 82 Q 51 68 60 82 V 95 Z"), Wood),
            (Box(47, 34, 8, 12, 4), Opening),
        ]
    );

    public static readonly Picture LeaningTower = Make("Leaning tower", () =>
    {
        Part[] upright =
        [
            (Box(-13, -96, 26, 16, 3), Stone),
            .. ((int[])[-81, -62, -43, -24]).SelectMany<int, Part>(y =>
                [
                    (Box(-19, y, 38, 23, 3), Stone),
                    (Box(-13, y + 7, 7, 12, 3), Clay),
                    (Box(-3, y + 7, 7, 12, 3), Clay),
                    (Box(7, y + 7, 7, 12, 3), Clay),
                ]
            ),
        ];
        return
        [
            .. upright.Select(part => (part.Shape.Transformed(50, 95, 1, -10), part.Colour)),
            (Box(22, 89, 56, 7, 3), Palette.Green),
        ];
    });

    public static readonly Picture Temple = Make("Temple", () =>
        [
            (Box(14, 40, 72, 42), Slate),
            .. ((int[])[12, 33, 54, 75]).Select<int, Part>(x => (Box(x, 40, 13, 42, 3), Stone)),
            (Parse("M 2 38 L 50 8 L 98 38 Z"), Stone),
            (Parse("M 30 33 L 50 20 L 70 33 Z"), Palette.Amber),
            (Box(6, 34, 88, 10, 3), Stone),
            (Box(2, 80, 96, 15, 3), Stone),
        ]
    );

    public static readonly Picture WoodenHorse = Make("Wooden horse", () =>
        [
            (
                Parse(
                    "M 14 95 V 58 C 12 46 20 40 32 40 L 50 39 C 52 24 56 10 66 3 L 71 11 L 88 22 C 94 30 88 38 80 36 L 75 36 C 78 48 78 56 77 62 V 95 H 58 V 72 H 34 V 95 Z"
                ),
                Palette.Danger
            ),
            (Parse("M 30 40 H 52 V 56 Q 41 66 30 56 Z"), Palette.Gold),
            (Parse("M 52 34 L 76 42 V 49 L 51 42 Z"), Palette.Green),
            (Circle(72, 20, 3.5f), Opening),
        ]
    );

    public static readonly Picture OnionDomes = Make("Onion domes", () =>
        [
            (Box(38, 44, 24, 51, 2), Palette.Danger),
            (MakeOnion(50, 44, 1.2f), Palette.Gold),
            (Box(8, 60, 24, 35, 2), Stone),
            (MakeOnion(20, 62, 0.95f), Palette.Green),
            (Box(68, 60, 24, 35, 2), Stone),
            (MakeOnion(80, 62, 0.95f), Sky),
            (Box(22, 76, 56, 19, 2), Palette.Danger),
            (Parse("M 43 95 V 84 Q 50 74 57 84 V 95 Z"), Stone),
        ]
    );

    /// <summary>A balloon over rocks that look like cones.</summary>
    public static readonly Picture Balloon = Make("Balloon", () =>
        [
            (Parse("M 2 95 C 4 72 10 60 17 60 C 24 60 32 72 34 95 Z"), Sand),
            (Parse("M 68 95 C 70 78 76 68 82 68 C 89 68 96 78 98 95 Z"), Sand),
            (
                Parse(
                    "M 22 30 C 22 -12 82 -12 82 30 C 82 46 68 56 60 66 H 44 C 36 56 22 46 22 30 Z"
                ),
                Palette.Danger
            ),
            (
                Parse(
                    "M 38 30 C 38 -12 66 -12 66 30 C 66 46 60 56 57 66 H 47 C 44 56 38 46 38 30 Z"
                ),
                Palette.Gold
            ),
            (Box(44, 72, 16, 13, 3), Wood),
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

    public static readonly Picture ClayTowers = Make("Clay towers", () =>
        [
            (Box(2, 56, 96, 39, 5), Clay),
            .. (((int, int)[])[(8, 36), (38, 14), (68, 36)]).SelectMany<(int X, int Y), Part>(
                tower =>
                    [
                        (Box(tower.X, tower.Y, 24, 95 - tower.Y, 11), Clay),
                        (MakeBeams(tower.X, tower.Y + 18), Wood),
                        (MakeBeams(tower.X, tower.Y + 34), Wood),
                    ]
            ),
            (Parse("M 43 95 V 82 Q 50 74 57 82 V 95 Z"), Wood),
        ]
    );

    public static readonly Picture Baobab = Make("Baobab", () =>
        [
            (
                Parse(
                    "M 30 95 C 38 74 34 52 24 32 L 32 28 L 46 44 L 50 24 L 56 44 L 70 28 L 78 32 C 66 52 64 74 72 95 Z"
                ),
                Clay
            ),
            (Ellipse(20, 26, 18, 12), Palette.Green),
            (Ellipse(80, 26, 18, 12), Palette.Green),
            (Ellipse(50, 14, 22, 13), Palette.Green),
        ]
    );

    public static readonly Picture TableMountain = Make("Table mountain", () =>
        [
            (
                Parse(
                    "M 26 44 A 10 10 0 0 1 26 24 A 15 14 0 0 1 52 18 A 12 12 0 0 1 74 26 A 9 9 0 0 1 74 44 Z"
                ),
                Colour.White
            ),
            (
                Parse(
                    "M -2 95 C 6 80 8 56 10 38 H 80 C 82 50 83 58 85 64 L 91 56 Q 98 76 102 95 Z"
                ),
                Clay
            ),
            (Parse("M 9 37 H 81 L 82 46 H 8 Z"), Stone),
            (
                Parse("M -2 95 C 4 88 7 78 8 68 Q 26 82 44 70 Q 62 84 82 70 Q 94 76 102 95 Z"),
                Palette.Green
            ),
        ]
    );

    public static readonly Picture Rocket = Make("Rocket", () =>
        [
            (Parse("M 36 56 L 18 78 V 92 L 40 82 Z"), Palette.Danger),
            (Parse("M 64 56 L 82 78 V 92 L 60 82 Z"), Palette.Danger),
            (Box(40, 80, 20, 12, 3), Slate),
            (Parse("M 50 -4 C 72 18 72 56 64 84 H 36 C 28 56 28 18 50 -4 Z"), Colour.White),
            (Parse("M 50 -4 C 58 4 63 13 66 24 H 34 C 37 13 42 4 50 -4 Z"), Palette.Danger),
            (Circle(50, 42, 10), Palette.Gold),
            (Circle(50, 42, 6), Sky),
        ]
    );

    public static readonly Picture RoundTent = Make("Round tent", () =>
        [
            (Box(10, 54, 80, 41, 8), Colour.White),
            (Box(10, 64, 80, 8), Palette.Amber),
            (Parse("M 2 60 C 12 40 28 30 42 26 H 58 C 72 30 88 40 98 60 Q 50 68 2 60 Z"), Stone),
            (Box(38, 20, 24, 10, 4), Palette.Amber),
            (Box(39, 66, 22, 29, 3), Palette.Danger),
        ]
    );

    /// <summary>A wall that winds over hills from tower to tower.</summary>
    public static readonly Picture Wall = Make("Wall", () =>
        [
            (
                Parse("M -2 95 C 0 80 20 76 40 76 C 54 70 58 50 74 46 C 90 42 100 58 102 95 Z"),
                Palette.Green
            ),
            (MakeBattlements(85, 40, 0.5f), Sand),
            (Parse("M 82 46 H 102 V 66 Q 92 68 82 60 Z"), Sand),
            (MakeBattlements(38, 54, 0.6f), Sand),
            (Parse("M 34 60 H 66 V 66 C 60 80 48 88 34 86 Z"), Sand),
            (Box(64, 24, 22, 42, 2), Stone),
            (MakeBattlements(60, 14, 0.7f), Stone),
            (Box(71, 34, 8, 12, 4), Opening),
            (Box(4, 32, 34, 62, 2), Stone),
            (MakeBattlements(-2, 16, 1.05f), Stone),
            (Box(15, 46, 12, 18, 6), Opening),
        ]
    );

    public static readonly Picture WhiteDome = Make("White dome", () =>
        [
            (Box(4, 36, 9, 50, 2), Colour.White),
            (MakeOnion(8.5f, 37, 0.45f), Palette.Gold),
            (Box(87, 36, 9, 50, 2), Colour.White),
            (MakeOnion(91.5f, 37, 0.45f), Palette.Gold),
            (MakeOnion(50, 48, 1.4f), Colour.White),
            (Box(22, 46, 56, 40, 3), Colour.White),
            (Parse("M 40 84 V 66 Q 42 58 50 53 Q 58 58 60 66 V 84 Z"), Slate),
            (Box(0, 82, 100, 13, 3), Stone),
        ]
    );

    public static readonly Picture GoldenPagoda = Make("Golden pagoda", () =>
        [
            (
                Parse(
                    "M 22 74 C 28 54 40 52 42 34 C 44 22 48 14 50 -4 C 52 14 56 22 58 34 C 60 52 72 54 78 74 Z"
                ),
                Palette.Gold
            ),
            (Box(36, 40, 28, 6, 3), Palette.Amber),
            (Box(14, 70, 72, 13, 3), Palette.Amber),
            (Box(4, 81, 92, 14, 3), Stone),
        ]
    );

    /// <summary>A volcano with snow in front of the sun.</summary>
    public static readonly Picture Volcano = Make("Volcano", () =>
        [
            (Circle(70, 26, 22), Palette.Danger),
            (Parse("M -2 95 C 20 82 32 48 38 24 H 62 C 68 48 80 82 102 95 Z"), Slate),
            (
                Parse(
                    "M 38 24 H 62 Q 66 42 73 57 L 62 52 L 56 62 L 48 52 L 40 61 L 27 57 Q 34 42 38 24 Z"
                ),
                Colour.White
            ),
        ]
    );

    /// <summary>An opera house with roofs like sails.</summary>
    public static readonly Picture Sails = Make("Sails", () =>
        [
            (MakeSail(62, 0.7f), Palette.GroundMark),
            (MakeSail(42, 1), Colour.White),
            (MakeSail(20, 1.25f), Palette.GroundMark),
            (MakeSail(4, 0.85f), Colour.White),
            (Box(0, 80, 100, 15, 5), Clay),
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

    /// <summary>Returns three ends of beams that stick out of a wall.</summary>
    static Shape MakeBeams(float x, float y) =>
        Parse("M 3 0 H 7 V 5 H 3 Z M 10 0 H 14 V 5 H 10 Z M 17 0 H 21 V 5 H 17 Z")
            .Transformed(x, y);

    static Shape MakeBattlements(float x, float y, float scale) =>
        Parse("M 0 0 H 9 V 7 H 16 V 0 H 28 V 7 H 35 V 0 H 44 V 20 H 0 Z").Transformed(x, y, scale);

    static Shape MakeSail(float x, float scale) =>
        Parse("M 0 0 C 0 -26 10 -42 34 -54 C 30 -30 30 -14 34 0 Z").Transformed(x, 82, scale);

    /// <summary>Returns the outline of a round dome with a tip.</summary>
    /// <param name="y">Where the dome begins.</param>
    static Shape MakeOnion(float x, float y, float scale) =>
        Parse(
                "M 0 -36 C 2 -26 17 -24 17 -11 C 17 -4 12 0 10 2 H -10 C -12 0 -17 -4 -17 -11 C -17 -24 -2 -26 0 -36 Z"
            )
            .Transformed(x, y, scale);
}
