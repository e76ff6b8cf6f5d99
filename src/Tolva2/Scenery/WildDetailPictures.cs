using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Small things on ground where nothing else is, such as a few flowers or stones.</summary>
static class WildDetailPictures
{
    static readonly RandomRange Widths = (3.4f, 3.4f);

    /// <summary>Colour in the middle of flowers.</summary>
    static readonly Colour Heart = "#FFD15C";

    static readonly LandmarkPicture Flowers = new("Flowers", Widths, DrawFlowers);
    static readonly LandmarkPicture Pebbles = new("Pebbles", Widths, DrawPebbles);
    static readonly LandmarkPicture DryGrass = new("Dry grass", Widths, DrawDryGrass);
    static readonly LandmarkPicture Snowdrifts = new("Snowdrifts", Widths, DrawSnowdrifts);

    /// <summary>Returns the things that fit ground with these marks.</summary>
    public static LandmarkPicture[] GetFor(GroundMark mark) =>
        mark switch
        {
            GroundMark.Grass or GroundMark.Flower => [Flowers, Flowers, Pebbles],
            GroundMark.Ripple => [DryGrass, Pebbles],
            GroundMark.Snowflake => [Snowdrifts, Snowdrifts, Pebbles],
            _ => [Pebbles],
        };

    static void DrawFlowers(DrawingContext drawing, GroundColours ground)
    {
        var (leaves, petals) = (ground.Landscape.Leaves, ground.Landscape.Blossoms ?? Colour.White);
        drawing.Fill(Shape.Ellipse(126, 92, 92, 34), ground.Top.Mix(ground.MarkColour, 0.35f));
        foreach (
            var (x, y, size) in ((float, float, float)[])
                [
                    (78, 60, 17),
                    (150, 52, 19),
                    (112, 84, 21),
                    (184, 86, 18),
                    (58, 98, 18),
                    (146, 112, 20),
                ]
        )
        {
            drawing.Fill(Shape.Ellipse(x, y + size, 1.3f * size, 0.6f * size), leaves);
            drawing.DrawPetals(new(x, y), 0.62f * size, 0.5f * size, petals);
            drawing.Fill(Shape.Circle(x, y, 0.38f * size), Heart);
        }
    }

    static void DrawPebbles(DrawingContext drawing, GroundColours ground)
    {
        foreach (
            var (x, y, radius) in ((float, float, float)[])
                [(150, 52, 26), (84, 70, 40), (164, 98, 30), (112, 112, 15)]
        )
            WildPlacePictures.DrawStone(drawing, ground, x, y, radius);
    }

    static void DrawDryGrass(DrawingContext drawing, GroundColours ground)
    {
        var stalks = ground.Landscape.Leaves.Mix(ground.MarkColour, 0.5f);
        foreach (
            var (x, y, height) in ((float, float, float)[])
                [(150, 70, 50), (76, 92, 64), (174, 120, 58)]
        )
        {
            SlantedShadow.Draw(
                drawing,
                Shape.Ellipse(x, y, 0.4f * height, 0.16f * height),
                0.6f * height,
                ground.Shadow
            );
            for (var degrees = -150; degrees <= -30; degrees += 24)
                drawing.Stroke(
                    Shape.Polygon(new(x, y), new Vector2(x, y) + Maths.Direction(degrees) * height),
                    degrees < -90 ? stalks.Lighter(0.2f) : stalks,
                    9
                );
        }
    }

    static void DrawSnowdrifts(DrawingContext drawing, GroundColours ground)
    {
        foreach (
            var (x, y, radius) in ((float, float, float)[])
                [(158, 62, 44), (84, 86, 60), (176, 108, 34)]
        )
        {
            drawing.Fill(
                Shape.Ellipse(x + 0.2f * radius, y + 0.2f * radius, radius, 0.5f * radius),
                ground.Shadow
            );
            drawing.Fill(
                Shape.Ellipse(x, y, radius, 0.5f * radius),
                ground.SecondTop.Lighter(0.4f)
            );
            drawing.Fill(
                Shape.Ellipse(x - 0.12f * radius, y - 0.1f * radius, 0.8f * radius, 0.36f * radius),
                Colour.White
            );
        }
    }
}
