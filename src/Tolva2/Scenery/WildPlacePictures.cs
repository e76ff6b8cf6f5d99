using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Large landmarks of ground that nobody owns, such as lakes, fields and ruins.</summary>
static class WildPlacePictures
{
    const string LakeOutline =
        "M 14 76 C 8 44 40 42 62 30 C 88 12 118 34 142 22 C 176 6 232 26 228 62 C 226 84 198 82 190 98 C 178 124 132 128 108 112 C 84 100 76 124 50 118 C 26 112 16 96 14 76 Z";

    const float FieldRowWidth = 15;

    static readonly RandomRange LakeWidths = (12, 15);
    static readonly RandomRange MountainWidths = (14, 17);

    static readonly Colour Salt = "#FFFDF8";
    static readonly Colour SaltWater = "#C9F1EC";
    static readonly Colour Soil = "#B98A62";
    static readonly Colour Marble = "#FFF4DC";
    static readonly Colour TulipLeaves = "#D3ECA6";
    static readonly Colour[] TulipRows =
    [
        "#FFC2D4",
        TulipLeaves,
        "#FFE59A",
        TulipLeaves,
        "#DCC6FA",
        TulipLeaves,
    ];

    public static readonly LandmarkPicture Lake = new("Lake", LakeWidths, DrawLake, true);
    public static readonly LandmarkPicture FrozenLake = new("Ice", LakeWidths, DrawIce, true);
    public static readonly LandmarkPicture SaltLake = new("Salt", LakeWidths, DrawSaltLake, true);
    public static readonly LandmarkPicture RicePaddies = new("Rice", LakeWidths, DrawRice, true);
    public static readonly LandmarkPicture Fields = new("Fields", (15, 18), DrawFields, true);
    public static readonly LandmarkPicture Tulips = new("Tulips", (12, 15), DrawTulips, true);
    public static readonly LandmarkPicture Dunes = new("Dunes", (10, 15), DrawDunes, true);
    public static readonly LandmarkPicture Boulders = new("Boulders", (9, 11), DrawStones);
    public static readonly LandmarkPicture Stones = new("Stones", (3.6f, 5), DrawStones);
    public static readonly LandmarkPicture Tables = new("Tables", MountainWidths, DrawTables);
    public static readonly LandmarkPicture Mountains = new("Peaks", MountainWidths, DrawPeaks);
    public static readonly LandmarkPicture StoneCircle = new("Circle", (11, 13), DrawStoneCircle);
    public static readonly LandmarkPicture Ruins = new("Ruins", (12, 14), DrawRuins);

    static void DrawLake(DrawingContext drawing, GroundColours ground)
    {
        DrawBasin(drawing, ground, ground.Water);
        var ripple = Shape.Parse("M 0 0 q 8 -5 16 0 q 8 5 16 0");
        foreach (var (x, y) in ((float, float)[])[(64, 62), (150, 50), (128, 92)])
            drawing.Stroke(
                ripple.Transformed(x, y),
                ground.Water.Mix(Palette.WaterBottom, 0.25f),
                4
            );
    }

    static void DrawIce(DrawingContext drawing, GroundColours ground)
    {
        DrawBasin(drawing, ground, ground.Water.Lighter(0.35f));
        var cracks = Shape.Parse(
            "M 10 70 L 58 62 L 92 82 L 134 66 L 176 78 L 232 56 M 58 62 L 70 20 M 92 82 L 84 124 M 134 66 L 150 14 M 176 78 L 170 126"
        );
        drawing.DrawInside(Shape.Parse(LakeOutline), () =>
            drawing.Stroke(cracks, Colour.White.WithAlpha(0.5f), 5)
        );
    }

    /// <summary>Draws a white crust of salt with shallow water in its middle.</summary>
    static void DrawSaltLake(DrawingContext drawing, GroundColours ground)
    {
        DrawBasin(drawing, ground, Salt);
        var water = Shape.Parse(LakeOutline).Transformed(27, 18, 0.78f);
        drawing.Fill(water, SaltWater.Mix(Palette.WaterTop, 0.2f));
        drawing.DrawInside(water, () => drawing.Fill(water.Transformed(0, 6), SaltWater));
        var crust = Shape.Parse("M 0 8 L 10 0 L 26 3 L 32 12 L 18 19 L 4 17 Z");
        foreach (
            var (x, y, scale) in ((float, float, float)[])
                [(60, 62, 0.9f), (92, 80, 0.6f), (136, 50, 1), (164, 72, 0.7f)]
        )
            drawing.Fill(crust.Transformed(x, y, scale), Salt);
    }

    /// <summary>Draws three ponds, each of which lies a step higher than the one around it.</summary>
    static void DrawRice(DrawingContext drawing, GroundColours ground)
    {
        var leaves = ground.Landscape.Leaves;
        foreach (
            var (x, y, scale) in ((float, float, float)[])
                [(0, 0, 1), (32, 15, 0.72f), (66, 29, 0.42f)]
        )
        {
            var pond = Shape.Parse(LakeOutline).Transformed(x, y, scale);
            drawing.Stroke(pond.Transformed(0, 5), leaves, 9);
            drawing.Stroke(pond, leaves.Lighter(0.2f), 9);
            drawing.Fill(pond, ground.Water.Lighter(0.15f));
        }
    }

    static void DrawFields(DrawingContext drawing, GroundColours ground)
    {
        DrawField("M 14 50 Q 60 16 112 14 L 120 62 Q 70 64 28 92 Z", -20, "#F8DF97", "#F1D27D");
        DrawField("M 132 12 Q 180 10 226 26 L 218 70 Q 180 58 140 62 Z", 8, "#CDE89A", "#BFDF88");
        DrawField("M 36 108 Q 80 78 124 78 L 130 126 Q 90 130 52 130 Z", 80, "#E8EC9E", "#DDE388");
        DrawField(
            "M 140 78 Q 180 74 216 88 L 204 126 Q 170 130 148 126 Z",
            8,
            "#FAD3AE",
            "#F5C699"
        );

        void DrawField(string outline, float degrees, params Colour[] rows) =>
            DrawRows(drawing, Shape.Parse(outline), degrees, rows);
    }

    static void DrawTulips(DrawingContext drawing, GroundColours ground)
    {
        var left = Shape.Parse("M 16 40 Q 70 14 128 16 L 140 118 Q 80 116 34 130 Z");
        var right = Shape.Parse("M 146 18 Q 190 16 226 32 L 214 122 Q 190 114 158 118 Z");
        DrawRows(drawing, left, 78, TulipRows);
        DrawRows(drawing, right, 8, TulipRows);
    }

    /// <summary>Draws a field with coloured rows, which run in the direction of an angle.</summary>
    static void DrawRows(DrawingContext drawing, Shape field, float degrees, Colour[] rows)
    {
        var rounded = field.With(field.Stroked(8));
        drawing.Fill(rounded.Transformed(0, 6), rows[0].Mix(Soil, 0.45f));
        drawing.DrawInside(rounded, () =>
            drawing.DrawAt(LandmarkPicture.Size / 2, DrawAllRows, degrees: degrees)
        );

        void DrawAllRows()
        {
            for (var row = 0; row < 24; row++)
            {
                var area = Shape.Box(-200, (row - 12) * FieldRowWidth, 400, FieldRowWidth + 1);
                drawing.Fill(area, rows[row % rows.Length]);
            }
        }
    }

    static void DrawDunes(DrawingContext drawing, GroundColours ground)
    {
        var dune = Shape.Parse(
            "M 4 92 C 40 84 64 34 118 32 C 176 32 200 78 236 92 C 190 112 50 112 4 92 Z"
        );
        var sunnySide = Shape.Parse(
            "M 4 92 C 40 84 64 34 118 32 C 148 48 84 70 112 106 C 70 108 30 104 4 92 Z"
        );
        foreach (var (x, y, scale) in ((float, float, float)[])[(92, 6, 0.6f), (0, 36, 0.84f)])
        {
            drawing.Fill(
                dune.Transformed(x, y, scale),
                ground.SecondTop.Mix(ground.MarkColour, 0.55f)
            );
            drawing.Fill(sunnySide.Transformed(x, y, scale), ground.Beach ?? ground.Top);
        }
    }

    static void DrawStones(DrawingContext drawing, GroundColours ground)
    {
        foreach (
            var (x, y, radius) in ((float, float, float)[])
                [(84, 52, 30), (146, 62, 40), (96, 92, 20), (194, 96, 15)]
        )
        {
            DrawLayer(0, 0.22f, 1, ground.StoneShade);
            DrawLayer(0, 0, 1, ground.Stone);
            DrawLayer(-0.2f, -0.2f, 0.5f, ground.Stone.Lighter(0.25f));

            void DrawLayer(float right, float down, float scale, Colour colour) =>
                drawing.Fill(
                    Shape.Ellipse(
                        x + right * radius,
                        y + down * radius,
                        scale * radius,
                        0.7f * scale * radius
                    ),
                    colour
                );
        }
    }

    /// <summary>Draws two mountains with flat tops.</summary>
    static void DrawTables(DrawingContext drawing, GroundColours ground)
    {
        var cliff = Shape.Parse(
            "M 18 34 Q 74 10 130 34 L 152 106 Q 150 120 74 122 Q 0 120 -2 106 Z"
        );
        var layer = Shape.Parse("M -10 0 q 40 14 84 14 t 90 -14");
        drawing.DrawAt(new(128, 30), DrawTable, 0.72f);
        drawing.DrawAt(new(8, 10), DrawTable);

        void DrawTable()
        {
            // Paler than stones, because they are as large as the land of a bot.
            drawing.Fill(cliff, ground.Top.Mix(ground.Side, 0.48f));
            drawing.DrawInside(cliff, () =>
            {
                var layerColour = ground.Top.Mix(ground.Side, 0.38f);
                drawing.Stroke(layer.Transformed(0, 60), layerColour, 11);
                drawing.Stroke(layer.Transformed(0, 92), layerColour, 11);
            });
            drawing.Fill(Shape.Ellipse(74, 32, 60, 22), ground.Top.Mix(ground.Side, 0.16f));
        }
    }

    static void DrawPeaks(DrawingContext drawing, GroundColours ground)
    {
        var peak = Shape.Parse(
            "M 2 118 C 30 96 44 10 68 10 C 92 10 104 96 134 118 C 134 132 2 132 2 118 Z"
        );
        var sunnySide = Shape.Parse("M 0 140 V 0 H 68 Q 84 60 60 140 Z");
        var snow = Shape.Parse(
            "M 0 0 H 136 V 54 q -17 16 -34 0 q -17 -12 -34 6 q -17 14 -34 -6 q -17 -12 -34 0 Z"
        );
        drawing.DrawAt(new(128, 26), DrawPeak, 0.76f);
        drawing.DrawAt(new(4, 40), DrawPeak, 0.66f);
        drawing.DrawAt(new(50, 4), DrawPeak);

        void DrawPeak() => drawing.DrawInside(peak, () =>
            {
                drawing.Fill(peak, ground.MarkColour);
                drawing.Fill(sunnySide, ground.MarkColour.Lighter(0.3f));
                drawing.Fill(snow, Colour.White);
            });
    }

    static void DrawStoneCircle(DrawingContext drawing, GroundColours ground)
    {
        drawing.Fill(Shape.Ellipse(120, 84, 100, 46), ground.Beach ?? ground.SecondTop);
        drawing.Fill(Shape.Ellipse(120, 84, 66, 28), ground.SecondTop);
        // From the back to the front.
        foreach (var degrees in (int[])[270, 225, 315, 180, 0, 135, 45, 90])
        {
            var foot = new Vector2(120, 84) + Maths.Direction(degrees) * new Vector2(84, 38);
            drawing.Fill(Shape.Box(foot.X - 13, foot.Y - 36, 26, 44, 12), ground.StoneShade);
            drawing.Fill(
                Shape.Box(foot.X - 13, foot.Y - 40, 26, 38, 12),
                ground.Stone.Lighter(0.1f)
            );
        }
    }

    /// <summary>Draws a temple of which only some columns still stand.</summary>
    static void DrawRuins(DrawingContext drawing, GroundColours ground)
    {
        var shade = Marble.Mix(ground.Side, 0.5f);
        DrawBlock(20, 92, 200, 34, Marble.Mix(ground.Side, 0.25f));
        DrawBlock(36, 78, 168, 24, Marble.Mix(ground.Side, 0.12f));
        foreach (var (x, height) in ((float, float)[])[(58, 54), (100, 54), (142, 54), (184, 26)])
        {
            drawing.Fill(Shape.Box(x - 11, 88 - height, 22, height, 5), shade);
            drawing.Fill(Shape.Box(x - 11, 88 - height, 15, height, 5), Marble);
        }
        DrawBlock(40, 20, 122, 18, Marble);

        void DrawBlock(float x, float y, float width, float height, Colour colour)
        {
            drawing.Fill(Shape.Box(x, y + 6, width, height, 8), shade);
            drawing.Fill(Shape.Box(x, y, width, height, 8), colour);
        }
    }

    /// <summary>Draws a basin that lies lower than the ground, with a beach around it.</summary>
    static void DrawBasin(DrawingContext drawing, GroundColours ground, Colour colour)
    {
        var basin = Shape.Parse(LakeOutline);
        drawing.Stroke(basin, ground.Beach ?? ground.MarkColour, 11);
        drawing.Fill(basin, colour.Mix(colour * colour, 0.6f));
        drawing.DrawInside(basin, () => drawing.Fill(basin.Transformed(0, 7), colour));
    }
}
