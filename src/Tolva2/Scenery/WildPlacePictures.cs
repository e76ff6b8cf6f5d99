using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Large landmarks of ground that nobody owns, such as lakes, fields and ruins.</summary>
static class WildPlacePictures
{
    public static readonly Shape LakeOutline = Shape.Parse(
        "M 14 76 C 8 44 40 42 62 30 C 88 12 118 34 142 22 C 176 6 232 26 228 62 C 226 84 198 82 190 98 C 178 124 132 128 108 112 C 84 100 76 124 50 118 C 26 112 16 96 14 76 Z"
    );

    const float FieldRowWidth = 15;

    static readonly RandomRange LakeWidths = (12, 15);
    static readonly RandomRange MountainWidths = (14, 17);

    static readonly Colour Soil = "#B98A62";
    static readonly Colour Hay = "#FBE39B";
    static readonly Colour Embers = "#F08A5B";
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

    public static readonly LandmarkPicture Lake = MakeLake("Lake", DrawLake);
    public static readonly LandmarkPicture FrozenLake = MakeLake("Ice", DrawIce);
    public static readonly LandmarkPicture Oasis = MakeLake("Oasis", DrawOasis);
    public static readonly LandmarkPicture LilyPond = MakeLake("Lilies", DrawLilies);
    public static readonly LandmarkPicture RicePaddies = MakeLake("Rice", DrawRice);
    public static readonly LandmarkPicture Fields = new("Fields", (15, 18), DrawFields, true);
    public static readonly LandmarkPicture Tulips = new("Tulips", (12, 15), DrawTulips, true);
    public static readonly LandmarkPicture Dunes = new("Dunes", (10, 15), DrawDunes, true);
    public static readonly LandmarkPicture Boulders = new("Boulders", (9, 11), DrawStones);
    public static readonly LandmarkPicture Stones = new("Stones", (3.6f, 5), DrawStones);
    public static readonly LandmarkPicture Tables = new("Tables", MountainWidths, DrawTables);
    public static readonly LandmarkPicture Mountains = new(
        "Peaks",
        MountainWidths,
        (drawing, ground) => DrawPeaks(drawing, ground, Colour.White)
    );
    public static readonly LandmarkPicture Volcanoes = new(
        "Volcanoes",
        MountainWidths,
        (drawing, ground) => DrawPeaks(drawing, ground, Embers)
    );
    public static readonly LandmarkPicture StoneCircle = new("Circle", (11, 13), DrawStoneCircle);

    static LandmarkPicture MakeLake(string name, Action<DrawingContext, GroundColours, Shape> draw)
    {
        var mirrored = LakeOutline.Mirrored(LandmarkPicture.Size.X / 2);
        return new(name, LakeWidths, (drawing, ground) => draw(drawing, ground, LakeOutline), true)
        {
            Variant = new(
                $"{name}, mirrored",
                LakeWidths,
                (drawing, ground) => draw(drawing, ground, mirrored),
                true
            ),
        };
    }

    static void DrawLake(DrawingContext drawing, GroundColours ground, Shape outline)
    {
        DrawShore(drawing, ground, outline);
        DrawLakeWater(drawing, outline, ground.Water, ground.Water.Mix(Palette.WaterBottom, 0.1f));
        foreach (var (x, y, radius) in ((float, float, float)[])[(58, 112, 9), (76, 118, 6)])
            DrawStone(drawing, ground, x, y, radius);
    }

    /// <summary>Draws the water of a lake, which is deeper in the middle and has light ripples.</summary>
    public static void DrawLakeWater(
        DrawingContext drawing,
        Shape outline,
        Colour water,
        Colour deepWater
    )
    {
        DrawWater(drawing, outline, water);
        drawing.Fill(ScaleAroundMiddle(outline, 0.62f), deepWater);
        var ripple = Shape.Parse("M 0 0 q 8 -5 16 0 q 8 5 16 0");
        foreach (var (x, y) in ((float, float)[])[(70, 66), (146, 52), (124, 90)])
            drawing.Stroke(ripple.Transformed(x, y), water.Lighter(0.5f), 4);
    }

    static void DrawIce(DrawingContext drawing, GroundColours ground, Shape outline)
    {
        DrawShore(drawing, ground, outline);
        DrawLakeIce(drawing, outline, ground.Water.Lighter(0.35f), ground.Water.Lighter(0.48f));
    }

    /// <summary>Draws the ice of a lake, which is thicker in the middle and has cracks.</summary>
    public static void DrawLakeIce(
        DrawingContext drawing,
        Shape outline,
        Colour ice,
        Colour thickIce
    )
    {
        DrawWater(drawing, outline, ice);
        drawing.Fill(ScaleAroundMiddle(outline, 0.62f), thickIce);
        var cracks = Shape.Parse(
            "M 10 70 L 58 62 L 92 82 L 134 66 L 176 78 L 232 56 M 58 62 L 70 20 M 92 82 L 84 124 M 134 66 L 150 14 M 176 78 L 170 126"
        );
        drawing.DrawInside(outline, () => drawing.Stroke(cracks, Colour.White.WithAlpha(0.5f), 5));
    }

    /// <summary>Draws a pond with reeds at its shore.</summary>
    static void DrawOasis(DrawingContext drawing, GroundColours ground, Shape outline)
    {
        DrawBasin(drawing, ground, outline, ground.Water);
        drawing.Fill(
            ScaleAroundMiddle(outline, 0.62f),
            ground.Water.Mix(Palette.WaterBottom, 0.1f)
        );
        foreach (
            var (x, y, scale) in ((float, float, float)[])
                [(40, 62, 0.9f), (204, 66, 1), (76, 116, 1.1f), (166, 122, 0.9f)]
        )
            drawing.DrawAt(new(x, y), () => DrawReeds(drawing, ground.Landscape.Leaves), scale);
    }

    static void DrawReeds(DrawingContext drawing, Colour leaves)
    {
        foreach (
            var (x, height) in ((float, float)[])[(-18, 26), (-9, 44), (1, 34), (10, 50), (19, 28)]
        )
        {
            drawing.Fill(
                Shape.Polygon(new(x / 2 - 5, 0), new(x, -height), new(x / 2 + 5, 0)),
                leaves
            );
            if (height > 40)
                drawing.Fill(Shape.Box(x - 5, -height - 12, 10, 22, 5), Soil);
        }
    }

    /// <summary>Draws a pond with giant water lilies, whose leaves have a raised rim.</summary>
    static void DrawLilies(DrawingContext drawing, GroundColours ground, Shape outline)
    {
        DrawBasin(drawing, ground, outline, ground.Water);
        var leaves = ground.Landscape.Leaves;
        foreach (
            var (x, y, radius) in ((float, float, float)[])
                [
                    (72, 64, 25),
                    (118, 54, 15),
                    (170, 58, 24),
                    (66, 98, 13),
                    (132, 92, 22),
                    (206, 68, 11),
                ]
        )
        {
            var leaf = Shape
                .Ellipse(0, 0, radius, 0.68f * radius)
                .Without(Shape.Polygon(new(0, 0), new(radius, 0.1f * radius), new(radius, radius)))
                .Transformed(x, y);
            drawing.Fill(leaf.Transformed(3, 4), ground.Water.Mix(leaves, 0.45f));
            drawing.Fill(leaf, leaves.Mix(ground.Top, 0.25f));
            drawing.Stroke(leaf, leaves.Mix(ground.Top, 0.6f), 3);
        }
        foreach (var (x, y) in ((float, float)[])[(62, 60), (164, 54), (98, 82)])
            DrawLilyFlower(drawing, x, y);
    }

    static void DrawLilyFlower(DrawingContext drawing, float x, float y)
    {
        foreach (var degrees in (int[])[0, 180, -35, -145, -90])
        {
            var petal = Maths.Direction(degrees) * new Vector2(8, 7);
            drawing.Fill(Shape.Ellipse(x + petal.X, y + petal.Y, 6, 5), TulipRows[0]);
        }
        drawing.Fill(Shape.Ellipse(x, y - 1, 6, 4.5f), Colour.White);
    }

    /// <summary>Draws three ponds, each of which lies a step higher than the one around it.</summary>
    static void DrawRice(DrawingContext drawing, GroundColours ground, Shape outline)
    {
        var leaves = ground.Landscape.Leaves;
        foreach (var scale in (float[])[1, 0.72f, 0.42f])
        {
            var pond = ScaleAroundMiddle(outline, scale);
            drawing.Stroke(pond.Transformed(4, 6), leaves.Mix(ground.Shadow, 0.4f), 9);
            drawing.Stroke(pond, leaves.Lighter(0.2f), 9);
            drawing.Fill(pond, ground.Water.Mix(Palette.WaterBottom, 0.12f));
            drawing.DrawInside(pond, () =>
                drawing.Fill(pond.Transformed(5, 6), ground.Water.Lighter(0.15f))
            );
        }
    }

    static Shape ScaleAroundMiddle(Shape shape, float scale)
    {
        var offset = LandmarkPicture.Size / 2 * (1 - scale);
        return shape.Transformed(offset.X, offset.Y, scale);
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
        foreach (var (x, y) in ((float, float)[])[(62, 48), (90, 36), (84, 56)])
            DrawHayBale(drawing, x, y);

        void DrawField(string outline, float degrees, params Colour[] rows) =>
            DrawRows(drawing, ground, Shape.Parse(outline), degrees, rows);
    }

    static void DrawHayBale(DrawingContext drawing, float x, float y)
    {
        SlantedShadow.Draw(drawing, Shape.Ellipse(x, y, 9, 5), 18, Hay.Mix(Soil, 0.45f));
        drawing.Fill(Shape.Box(x - 9, y - 12, 20, 16, 8), Hay.Mix(Soil, 0.2f));
        drawing.Fill(Shape.Box(x - 9, y - 12, 20, 7, 3.5f), Hay.Lighter(0.4f));
        drawing.Fill(Shape.Circle(x - 3, y - 4, 8), Hay);
        drawing.Stroke(Shape.Circle(x - 3, y - 4, 3.5f), Hay.Mix(Soil, 0.35f), 2);
    }

    static void DrawTulips(DrawingContext drawing, GroundColours ground)
    {
        var left = Shape.Parse("M 16 40 Q 70 14 128 16 L 140 118 Q 80 116 34 130 Z");
        var right = Shape.Parse("M 146 18 Q 190 16 226 32 L 214 122 Q 190 114 158 118 Z");
        DrawRows(drawing, ground, left, 78, TulipRows);
        DrawRows(drawing, ground, right, 8, TulipRows);
    }

    /// <summary>Draws a field with coloured rows, which run in the direction of an angle. Each row has a shady side.</summary>
    static void DrawRows(
        DrawingContext drawing,
        GroundColours ground,
        Shape field,
        float degrees,
        Colour[] rows
    )
    {
        var rounded = field.With(field.Stroked(8));
        drawing.Stroke(rounded, ground.SecondTop.Mix(Soil, 0.16f), 7);
        drawing.Fill(rounded.Transformed(5, 6), ground.Shadow);
        drawing.Fill(rounded.Transformed(0, 3), rows[0].Mix(Soil, 0.35f));
        drawing.DrawInside(rounded, () =>
            drawing.DrawAt(LandmarkPicture.Size / 2, DrawAllRows, degrees: degrees)
        );

        void DrawAllRows()
        {
            for (var row = 0; row < 24; row++)
            {
                var colour = rows[row % rows.Length];
                var y = (row - 12) * FieldRowWidth;
                drawing.Fill(Shape.Box(-200, y, 400, FieldRowWidth + 1), colour);
                drawing.Fill(
                    Shape.Box(-200, y + FieldRowWidth * 0.7f, 400, FieldRowWidth * 0.3f),
                    colour.Mix(Soil, 0.16f)
                );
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
        var crest = Shape.Parse(
            "M 52 76 C 70 54 88 36 118 32 C 134 42 106 54 102 72 C 92 60 70 66 52 76 Z"
        );
        var light = ground.Top.Mix(ground.Beach ?? ground.Top, 0.45f);
        foreach (var (x, y, scale) in ((float, float, float)[])[(92, 6, 0.6f), (0, 36, 0.84f)])
        {
            drawing.Fill(
                dune.Transformed(x + 14, y + 9, scale),
                ground.Top.Mix(ground.Shadow, 0.5f)
            );
            drawing.Fill(dune.Transformed(x, y, scale), ground.Top.Mix(ground.MarkColour, 0.4f));
            drawing.Fill(sunnySide.Transformed(x, y, scale), light);
            drawing.Fill(crest.Transformed(x, y, scale), light.Lighter(0.4f));
        }
    }

    static void DrawStones(DrawingContext drawing, GroundColours ground)
    {
        foreach (
            var (x, y, radius) in ((float, float, float)[])
                [(84, 52, 30), (146, 62, 40), (96, 92, 20), (194, 96, 15)]
        )
            DrawStone(drawing, ground, x, y, radius);
    }

    public static void DrawStone(
        DrawingContext drawing,
        GroundColours ground,
        float x,
        float y,
        float radius
    )
    {
        SlantedShadow.Draw(
            drawing,
            Shape.Ellipse(x, y + 0.4f * radius, 0.95f * radius, 0.5f * radius),
            radius,
            ground.Shadow
        );
        DrawLayer(0, 0.2f, 1, ground.StoneShade.Mix(ground.Side, 0.3f));
        DrawLayer(0, 0, 1, ground.StoneShade);
        DrawLayer(-0.12f, -0.1f, 0.85f, ground.Stone);
        DrawLayer(-0.28f, -0.24f, 0.45f, ground.Stone.Lighter(0.3f));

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

    /// <summary>Draws two mountains with flat tops.</summary>
    static void DrawTables(DrawingContext drawing, GroundColours ground)
    {
        var cliff = Shape.Parse(
            "M 18 34 Q 74 10 130 34 L 152 106 Q 150 120 74 122 Q 0 120 -2 106 Z"
        );
        var shadySide = Shape.Parse("M 96 40 L 108 130 H 170 V 0 H 120 Z");
        var layer = Shape.Parse("M -10 0 q 40 14 84 14 t 90 -14");
        var shadow = Shape.Parse(
            "M 10 124 L 234 100 Q 262 116 256 127 Q 244 137 206 138 Q 150 150 96 144 Q 40 140 10 124 Z"
        );
        drawing.Fill(shadow, ground.Shadow);
        drawing.DrawAt(new(128, 30), DrawTable, 0.72f);
        drawing.DrawAt(new(8, 10), DrawTable);

        void DrawTable()
        {
            // Paler than stones, because they are as large as the land of a bot.
            var rock = ground.Top.Mix(ground.Side, 0.42f);
            drawing.Fill(cliff, rock);
            drawing.DrawInside(cliff, () =>
            {
                var layerColour = ground.Top.Mix(ground.Side, 0.3f);
                drawing.Stroke(layer.Transformed(0, 60), layerColour, 11);
                drawing.Stroke(layer.Transformed(0, 92), layerColour, 11);
                drawing.Fill(shadySide, ground.Side.WithAlpha(0.35f));
            });
            drawing.Fill(Shape.Ellipse(74, 32, 60, 22), ground.Top.Mix(ground.Side, 0.16f));
            drawing.Fill(Shape.Ellipse(66, 28, 44, 14), ground.Top.Mix(ground.Side, 0.05f));
            DrawFoothills(drawing, ground, cliff);
        }
    }

    static void DrawPeaks(DrawingContext drawing, GroundColours ground, Colour topColour)
    {
        var peak = Shape.Parse(
            "M 2 118 C 30 96 44 10 68 10 C 92 10 104 96 134 118 C 134 132 2 132 2 118 Z"
        );
        var shadySide = Shape.Parse("M 68 0 Q 88 36 70 62 Q 92 96 74 140 H 140 V 0 Z");
        var shadow = Shape.Parse(
            "M 8 118 L 226 102 Q 258 120 250 130 Q 236 142 196 144 Q 110 146 8 118 Z"
        );
        var top = Shape.Parse(
            "M 0 0 H 136 V 54 q -17 16 -34 0 q -17 -12 -34 6 q -17 14 -34 -6 q -17 -12 -34 0 Z"
        );
        drawing.Fill(shadow, ground.Shadow);
        drawing.DrawAt(new(128, 26), DrawPeak, 0.76f);
        drawing.DrawAt(new(4, 40), DrawPeak, 0.66f);
        drawing.DrawAt(new(50, 4), DrawPeak);

        void DrawPeak()
        {
            drawing.DrawInside(peak, () =>
            {
                drawing.Fill(peak, ground.MarkColour.Lighter(0.3f));
                drawing.Fill(top, topColour);
                drawing.Fill(shadySide, ground.MarkColour.Darker(0.1f).WithAlpha(0.5f));
            });
            DrawFoothills(drawing, ground, peak);
        }
    }

    /// <summary>Draws grass or sand that climbs up the foot of a mountain, so that the mountain grows out of the ground.</summary>
    static void DrawFoothills(DrawingContext drawing, GroundColours ground, Shape mountain)
    {
        var hills = Shape.Parse(
            "M -10 140 V 108 q 22 -16 40 0 q 16 10 34 0 q 20 -14 38 2 q 24 -14 62 -4 V 140 Z"
        );
        drawing.DrawInside(mountain, () =>
        {
            drawing.Fill(hills, ground.Top.Mix(ground.MarkColour, 0.3f));
            drawing.Fill(hills.Transformed(-4, 6), ground.Top.Mix(ground.MarkColour, 0.1f));
        });
    }

    static void DrawStoneCircle(DrawingContext drawing, GroundColours ground)
    {
        drawing.Fill(
            Shape.Ellipse(120, 84, 100, 46),
            ground.SecondTop.Mix(ground.Beach ?? ground.Top, 0.6f)
        );
        drawing.Fill(Shape.Ellipse(120, 84, 66, 28), ground.SecondTop);
        // From the back to the front.
        foreach (var degrees in (int[])[270, 225, 315, 180, 0, 135, 45, 90])
        {
            var foot = new Vector2(120, 84) + Maths.Direction(degrees) * new Vector2(84, 38);
            SlantedShadow.Draw(
                drawing,
                Shape.Ellipse(foot.X, foot.Y + 3, 12, 5),
                44,
                ground.Shadow
            );
            DrawLayer(-13, -36, 26, 44, ground.StoneShade);
            DrawLayer(-13, -40, 20, 42, ground.Stone);
            DrawLayer(-11, -38, 9, 30, ground.Stone.Lighter(0.3f));

            void DrawLayer(float x, float y, float width, float height, Colour colour) =>
                drawing.Fill(Shape.Box(foot.X + x, foot.Y + y, width, height, width / 2), colour);
        }
    }

    /// <summary>Draws a basin with water that lies lower than the ground.</summary>
    static void DrawBasin(
        DrawingContext drawing,
        GroundColours ground,
        Shape outline,
        Colour colour
    )
    {
        DrawShore(drawing, ground, outline);
        DrawWater(drawing, outline, colour);
    }

    static void DrawShore(DrawingContext drawing, GroundColours ground, Shape outline)
    {
        drawing.Stroke(outline, ground.SecondTop.Mix(ground.MarkColour, 0.18f), 22);
        drawing.Stroke(outline, ground.Beach ?? ground.MarkColour, 11);
    }

    /// <summary>Draws water on which the upper left bank throws a shadow.</summary>
    static void DrawWater(DrawingContext drawing, Shape outline, Colour colour)
    {
        drawing.Fill(outline, colour.Mix(colour * colour, 0.6f));
        drawing.DrawInside(outline, () => drawing.Fill(outline.Transformed(6, 7), colour));
    }
}
