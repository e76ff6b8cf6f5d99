using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>
/// Things on the sea around the arena. They are large and pale, so that nobody wants to collect them. Boats and whales are seen
/// from above and head to the right, on a circle whose centre lies above the picture.
/// </summary>
static class SeaPictures
{
    public static readonly LandmarkPicture Reef = new("Reef", (17, 20), DrawReef, true);
    public static readonly LandmarkPicture Sandbank = new("Sandbank", (14, 17), DrawSandbank, true);
    public static readonly LandmarkPicture Boat = new("Boat", 11, DrawBoat);
    public static readonly LandmarkPicture Whale = new("Whale", 9, DrawWhale);

    static readonly Colour Shallows = "#C9FBF0";
    static readonly Colour DeepWater = Palette.WaterBottom.Darker(0.35f);
    static readonly Colour Wood = "#E8C29A";
    static readonly Colour Cabin = "#FF9F90";
    static readonly Colour Coral = "#5CC2CB";
    static readonly Colour CoralTop = "#A4E6DE";

    static void DrawReef(DrawingContext drawing, GroundColours ground)
    {
        var shoal = Shape.Parse(
            "M 12 74 C 8 42 48 46 70 30 C 98 10 128 28 156 20 C 196 10 234 36 226 68 C 220 94 190 84 172 104 C 150 128 116 110 92 118 C 56 128 16 110 12 74 Z"
        );
        drawing.Fill(shoal, Shallows.WithAlpha(0.26f));
        drawing.Fill(shoal.Transformed(28, 15, 0.77f), Shallows.WithAlpha(0.2f));
        DrawCoral(62, 72, 1);
        DrawCoral(102, 50, 0.62f);
        DrawCoral(164, 56, 1.15f);
        DrawCoral(118, 92, 0.7f);

        void DrawCoral(float x, float y, float scale)
        {
            var coral = Shape.Circle(0, 0, 8);
            for (var degrees = 0; degrees < 360; degrees += 60)
            {
                var bump = Maths.Direction(degrees) * 12;
                coral = coral.With(Shape.Circle(bump.X, bump.Y * 0.7f, 7));
            }
            drawing.Fill(coral.Transformed(x, y, scale), Coral);
            drawing.Fill(coral.Transformed(x, y - 2 * scale, 0.5f * scale), CoralTop);
        }
    }

    static void DrawSandbank(DrawingContext drawing, GroundColours ground)
    {
        var bank = Shape.Parse(
            "M 42 78 C 46 54 84 62 112 48 C 142 34 190 38 198 58 C 204 76 164 74 138 86 C 106 100 44 102 42 78 Z"
        );
        drawing.Stroke(bank, Shallows.WithAlpha(0.3f), 56);
        drawing.Stroke(bank, Colour.White.WithAlpha(0.55f), 13);
        drawing.Fill(bank.Transformed(0, 4), ground.Side.Lighter(0.3f));
        drawing.Fill(bank, ground.Beach ?? ground.Top);
    }

    static void DrawBoat(DrawingContext drawing, GroundColours ground)
    {
        var wake = Shape.Parse(
            "M 176 101 Q 96 92 26 28 Q 84 94 176 112 Q 92 122 8 84 Q 88 136 176 119 Z"
        );
        var hull = Shape.Parse("M 158 86 Q 206 82 236 110 Q 206 138 158 134 Q 148 110 158 86 Z");
        drawing.Fill(wake, Colour.White.WithAlpha(0.4f));
        drawing.DrawShadow(hull, DeepWater.WithAlpha(0.45f), 4, 0);
        drawing.Fill(hull, Colour.White);
        drawing.Fill(hull.Transformed(47, 27.5f, 0.75f), Wood);
        drawing.Fill(Shape.Box(168, 97, 28, 26, 7), Cabin);
        drawing.Fill(Shape.Box(190, 100, 8, 20, 4), Colour.White);
    }

    /// <summary>Draws the shadow of a whale that swims below the surface.</summary>
    static void DrawWhale(DrawingContext drawing, GroundColours ground)
    {
        var body = Shape.Parse(
            "M 226 82 C 224 106 178 114 136 102 C 100 92 76 78 50 62 C 38 66 24 64 14 52 C 28 48 38 48 48 52 C 48 42 52 32 64 24 C 68 36 66 46 60 56 C 88 66 112 66 138 60 C 180 52 226 58 226 82 Z"
        );
        var fins = Shape.Parse(
            "M 172 62 Q 152 44 130 42 Q 134 60 152 70 Z M 168 100 Q 146 116 122 114 Q 130 100 150 94 Z"
        );
        drawing.DrawShadow(body.With(fins), DeepWater.WithAlpha(0.42f), 2.5f, 0);
    }
}
