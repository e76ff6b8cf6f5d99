using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Old temples on ground that nobody owns. Each belongs to one part of the world.</summary>
static class RuinPictures
{
    static readonly Colour Marble = "#FFF4DC";
    static readonly Colour Sandstone = "#F0DEB9";

    /// <summary>A temple with columns, as around the Mediterranean Sea.</summary>
    public static readonly LandmarkPicture Columns = new("Ruins", (12, 14), DrawColumns);

    /// <summary>A temple with carved towers in a forest of Southeast Asia.</summary>
    public static readonly LandmarkPicture Towers = new("Temple towers", (12, 14), DrawTowers);

    /// <summary>Draws a temple of which only some columns still stand.</summary>
    static void DrawColumns(DrawingContext drawing, GroundColours ground)
    {
        var shade = Marble.Mix(ground.Side, 0.5f);
        var floor = Marble.Mix(ground.Side, 0.12f);
        SlantedShadow.Draw(drawing, Shape.Box(24, 98, 194, 32, 8), 26, ground.Shadow);
        DrawBlock(20, 92, 200, 34, Marble.Mix(ground.Side, 0.25f));
        DrawBlock(36, 78, 168, 24, floor);
        (float X, float Height)[] columns = [(58, 54), (100, 54), (142, 54), (184, 26)];
        foreach (var (x, height) in columns)
            SlantedShadow.Draw(
                drawing,
                Shape.Ellipse(x, 86, 10, 4),
                height / 2,
                floor.Mix(shade, 0.5f)
            );
        foreach (var (x, height) in columns)
        {
            drawing.Fill(Shape.Box(x - 11, 88 - height, 22, height, 5), shade);
            drawing.Fill(Shape.Box(x - 11, 88 - height, 16, height, 5), floor);
            drawing.Fill(Shape.Box(x - 10, 88 - height, 8, height, 4), Marble.Lighter(0.5f));
        }
        DrawBlock(40, 20, 122, 18, Marble);
        DrawBushes(drawing, ground);

        void DrawBlock(float x, float y, float width, float height, Colour colour) =>
            RuinPictures.DrawBlock(drawing, new(x, y, width, height), colour, shade);
    }

    static void DrawTowers(DrawingContext drawing, GroundColours ground)
    {
        var shade = Sandstone.Mix(ground.Side, 0.5f);
        SlantedShadow.Draw(drawing, Shape.Box(24, 102, 194, 28, 8), 34, ground.Shadow);
        DrawBlock(drawing, new(20, 100, 200, 26), Sandstone.Mix(ground.Side, 0.25f), shade);
        DrawBlock(drawing, new(38, 88, 164, 18), Sandstone.Mix(ground.Side, 0.12f), shade);
        drawing.DrawAt(new(68, 92), () => DrawTower(drawing, ground, shade), 0.72f);
        drawing.DrawAt(new(172, 92), () => DrawTower(drawing, ground, shade), 0.72f);
        drawing.DrawAt(new(120, 96), () => DrawTower(drawing, ground, shade));
        DrawBushes(drawing, ground);
    }

    /// <summary>Draws a tower like a closed blossom, with its foot at the origin.</summary>
    static void DrawTower(DrawingContext drawing, GroundColours ground, Colour shade)
    {
        var tower = Shape.Parse(
            "M -24 0 V -30 H -28 V -40 Q -26 -62 -8 -78 L 0 -92 L 8 -78 Q 26 -62 28 -40 V -30 H 24 V 0 Z"
        );
        drawing.Fill(tower, Sandstone);
        drawing.DrawInside(tower, () =>
        {
            drawing.Fill(
                Shape.Parse("M 8 0 V -40 Q 8 -70 0 -92 H 40 V 0 Z"),
                shade.WithAlpha(0.5f)
            );
            foreach (var y in (int[])[-30, -44, -57, -69])
                drawing.Fill(Shape.Box(-30, y, 60, 3.5f), shade);
            // A climbing plant.
            drawing.Fill(
                Shape.Parse(
                    "M -30 -46 Q -18 -50 -16 -38 Q -8 -34 -14 -26 Q -12 -14 -22 -14 H -30 Z"
                ),
                ground.Landscape.Leaves.Lighter(0.15f)
            );
        });
        drawing.Fill(
            Shape.Parse("M -8 0 V -14 Q -7 -22 0 -25 Q 7 -22 8 -14 V 0 Z"),
            shade.Darker(0.25f)
        );
    }

    /// <summary>Draws bushes that grow over the edge of the lowest step.</summary>
    static void DrawBushes(DrawingContext drawing, GroundColours ground)
    {
        var leaves = ground.Landscape.Leaves;
        foreach (
            var (x, y, radius) in ((float, float, float)[])
                [(24, 122, 14), (42, 130, 10), (206, 124, 16), (186, 131, 9)]
        )
        {
            drawing.Fill(Shape.Ellipse(x + 3, y + 4, radius, 0.7f * radius), ground.Shadow);
            drawing.Fill(Shape.Ellipse(x, y, radius, 0.75f * radius), leaves);
            drawing.Fill(
                Shape.Ellipse(x - 0.2f * radius, y - 0.2f * radius, 0.6f * radius, 0.4f * radius),
                leaves.Lighter(0.2f)
            );
        }
    }

    /// <summary>Draws a block of stone with a shaded front side.</summary>
    static void DrawBlock(DrawingContext drawing, Rect area, Colour colour, Colour shade)
    {
        drawing.Fill(Shape.Box(area.X, area.Y + 6, area.Width, area.Height, 8), shade);
        drawing.Fill(Shape.Box(area.X, area.Y, area.Width, area.Height, 8), colour);
    }
}
