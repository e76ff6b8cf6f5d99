using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>
/// Ponds, groups of stones and groves on the ground, by which players recognise a place. They have the colours of the ground and no
/// outline, because nobody can collect them or run into them.
/// </summary>
sealed class GroundLandmarks
{
    /// <summary>Width and height of the squares in which one landmark can be, in world units.</summary>
    const float Spacing = 13;
    const float Density = 0.85f;
    const float MaxOffset = 0.3f;

    /// <summary>Distance from the edge of the ground and from roads, in world units.</summary>
    const float EdgeDistance = 4.5f;
    const float RoadDistance = 2.6f;

    const float WaterTint = 0.6f;
    static readonly RandomRange Widths = (4.5f, 8);
    static readonly Vector2 PictureSize = new(240, 140);

    /// <summary>Grey that darkens the sides of plants.</summary>
    static readonly Colour SideShade = "#B4B9C9";

    /// <summary>Kinds of landmarks. Those that are listed twice appear twice as often.</summary>
    static readonly Kind[] Kinds = [Kind.Pond, Kind.Stones, Kind.Grove, Kind.Grove];

    readonly List<(Kind Kind, Matrix4x4 Pose)> _landmarks = [];

    enum Kind
    {
        Pond,
        Stones,
        Grove,
    }

    static Shape PondShape =>
        Shape.Parse(
            "M 20 72 C 14 30 70 14 116 20 C 160 6 226 26 222 70 C 226 112 176 118 138 118 C 92 136 24 122 20 72 Z"
        );

    static readonly Picture Shore = Draw(nameof(Shore), drawing =>
        drawing.Stroke(PondShape, Colour.White, 18)
    );

    static readonly Picture Pond = Draw(nameof(Pond), drawing =>
    {
        drawing.Fill(PondShape, "#C9D2D8");
        drawing.DrawInside(PondShape, () =>
        {
            drawing.Fill(PondShape.Transformed(0, 13), Colour.White);
        });
    });

    static readonly Picture Stones = Draw(nameof(Stones), drawing =>
    {
        DrawStone(drawing, 84, 52, 30);
        DrawStone(drawing, 146, 62, 40);
        DrawStone(drawing, 96, 92, 20);
        DrawStone(drawing, 194, 96, 15);
    });

    static readonly Picture Trees = DrawGrove(nameof(Trees), (drawing, x, y, size) =>
    {
        drawing.Fill(Shape.Circle(x, y - size * 0.7f, size * 0.62f), SideShade);
        drawing.Fill(Shape.Circle(x, y - size * 0.82f, size * 0.58f), Colour.White);
    });

    static readonly Picture Firs = DrawGrove(nameof(Firs), (drawing, x, y, size) =>
    {
        DrawTier(0.16f, 0.62f, 0.95f, SideShade);
        DrawTier(0.24f, 0.56f, 0.92f, Colour.White);
        DrawTier(0.56f, 0.5f, 0.86f, SideShade);
        DrawTier(0.64f, 0.44f, 0.84f, Colour.White);

        void DrawTier(float bottom, float halfWidth, float height, Colour colour)
        {
            var tier = Shape.Polygon(
                new(x, y - size * (bottom + height)),
                new(x + size * halfWidth, y - size * bottom),
                new(x - size * halfWidth, y - size * bottom)
            );
            drawing.Stroke(tier, colour, size * 0.14f);
            drawing.Fill(tier, colour);
        }
    });

    static readonly Picture Cacti = DrawGrove(nameof(Cacti), (drawing, x, y, size) =>
    {
        foreach (var (down, colour) in ((float, Colour)[])[(0, SideShade), (-5, Colour.White)])
        {
            DrawStem(new(0, -0.1f), new(0, -1.25f), 0.36f);
            DrawStem(new(0, -0.45f), new(0.5f, -0.45f), 0.24f);
            DrawStem(new(0.5f, -0.45f), new(0.5f, -0.85f), 0.24f);
            DrawStem(new(0, -0.65f), new(-0.46f, -0.65f), 0.24f);
            DrawStem(new(-0.46f, -0.65f), new(-0.46f, -1), 0.24f);

            void DrawStem(Vector2 from, Vector2 to, float width) =>
                drawing.Stroke(
                    Shape.Polygon(from * size, to * size).Transformed(x, y + down),
                    colour,
                    width * size
                );
        }
    });

    static readonly Picture Palms = DrawGrove(nameof(Palms), (drawing, x, y, size) =>
    {
        drawing.Stroke(
            Shape.Polygon(new(x, y), new(x + size * 0.1f, y - size * 0.9f)),
            SideShade,
            size * 0.17f
        );
        foreach (var (down, colour) in ((float, Colour)[])[(0, SideShade), (-6, Colour.White)])
            for (var degrees = -200f; degrees < 40; degrees += 44)
            {
                var top = new Vector2(x + size * 0.1f, y - size * 0.95f + down);
                var tip = top + Maths.Direction(degrees) * new Vector2(size * 0.72f, size * 0.5f);
                drawing.Stroke(Shape.Polygon(top, tip), colour, size * 0.24f);
            }
    });

    /// <summary>Places the landmarks. A ground with the same outline always gets the same ones.</summary>
    public void Place(Vector2[] ground)
    {
        _landmarks.Clear();
        var dice = new Dice(7);
        var bounds = Bounds.Of(ground);
        for (var y = bounds.Min.Y; y < bounds.Max.Y; y += Spacing)
        for (var x = bounds.Min.X; x < bounds.Max.X; x += Spacing)
        {
            var offset = new Vector2(0.5f) + dice.PickPointInUnitCircle() * MaxOffset;
            var place = new Vector2(x, y) + offset * Spacing;
            var (kind, width) = (dice.Pick(Kinds), Widths.Pick(dice));
            if (!dice.Chance(Density) || !IsFree(place, ground))
                continue;
            var scale = width / PictureSize.X;
            var pose =
                Matrix4x4.CreateScale(dice.Chance(0.5f) ? scale : -scale, scale, 1)
                * Matrix4x4.CreateTranslation(place.WithZ(0));
            _landmarks.Add((kind, pose));
        }
        // Those that are farther down cover those behind them.
        _landmarks.Reverse();
    }

    public void Draw(DrawList list, GroundColours colours)
    {
        var water = colours.SecondTop.Mix(Palette.WaterTop, WaterTint);
        var stone = colours.Top.Mix(colours.Side, 0.45f);
        var plant = colours.MarkColour.Mix(colours.SecondTop, 0.3f);
        var grove = GetGrove(colours.Mark);
        foreach (var (kind, pose) in _landmarks)
            switch (kind)
            {
                case Kind.Pond:
                    list.AddPicture(Shore, PictureSize, pose, colours.Beach ?? colours.MarkColour);
                    list.AddPicture(Pond, PictureSize, pose, water);
                    break;
                case Kind.Grove when grove is not null:
                    list.AddPicture(grove, PictureSize, pose, plant);
                    break;
                default:
                    list.AddPicture(Stones, PictureSize, pose, stone);
                    break;
            }
    }

    /// <summary>Returns the plants of the climate in which the ground has these marks, or null if nothing grows there.</summary>
    static Picture? GetGrove(GroundMark mark) =>
        mark switch
        {
            GroundMark.Grass => Trees,
            GroundMark.Flower => Palms,
            GroundMark.Ripple => Cacti,
            GroundMark.Snowflake => Firs,
            _ => null,
        };

    static bool IsFree(Vector2 place, Vector2[] ground)
    {
        var roads = Roads.GetDistances(place);
        if (Math.Min(roads.X, roads.Y) < RoadDistance)
            return false;
        for (var degrees = 0; degrees < 360; degrees += 45)
            if (!MeshUtils.IsPointInside(place + Maths.Direction(degrees) * EdgeDistance, ground))
                return false;
        return true;
    }

    static void DrawStone(DrawingContext drawing, float x, float y, float radius)
    {
        drawing.Fill(Shape.Ellipse(x, y + radius * 0.22f, radius, radius * 0.72f), "#D6D6D6");
        drawing.Fill(Shape.Ellipse(x, y, radius, radius * 0.7f), Colour.White);
    }

    /// <param name="drawPlant">Draws a plant that stands on the point x and y. "size" is about its height.</param>
    static Picture DrawGrove(string name, Action<DrawingContext, float, float, float> drawPlant) =>
        Draw(name, drawing =>
        {
            drawPlant(drawing, 128, 78, 46);
            drawPlant(drawing, 62, 98, 54);
            drawPlant(drawing, 186, 112, 62);
            drawPlant(drawing, 118, 132, 48);
        });

    static Picture Draw(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake($"Ground {name}", PictureSize.X, PictureSize.Y, draw);
}
