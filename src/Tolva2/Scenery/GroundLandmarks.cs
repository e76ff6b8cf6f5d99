using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>
/// Ponds and groups of stones on the ground, by which players recognise a place. They are as pale as the ground and have no
/// outline, because nobody can collect them or run into them.
/// </summary>
sealed class GroundLandmarks
{
    /// <summary>Width and height of the squares in which one landmark can be, in world units.</summary>
    const float Spacing = 13;
    const float Density = 0.8f;
    const float MaxOffset = 0.3f;

    /// <summary>Distance from the edge of the ground and from roads, in world units.</summary>
    const float EdgeDistance = 4.5f;
    const float RoadDistance = 2.6f;

    const float PondShare = 0.45f;
    const float WaterTint = 0.19f;
    static readonly RandomRange Widths = (3.4f, 7);
    static readonly Vector2 PictureSize = new(240, 140);

    readonly List<(Picture Picture, Matrix4x4 Pose, bool IsPond)> _landmarks = [];

    static Picture Pond => Draw(nameof(Pond), drawing =>
        {
            var shore = Shape.Parse(
                "M 20 72 C 14 30 70 14 116 20 C 160 6 226 26 222 70 C 226 112 176 118 138 118 C 92 136 24 122 20 72 Z"
            );
            drawing.Fill(shore, "#E2E4E6");
            drawing.DrawInside(shore, () => drawing.Fill(shore.Transformed(0, 11), Colour.White));
        });

    static Picture Stones => Draw(nameof(Stones), drawing =>
        {
            DrawStone(drawing, 84, 52, 30);
            DrawStone(drawing, 146, 62, 40);
            DrawStone(drawing, 96, 92, 20);
            DrawStone(drawing, 194, 96, 15);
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
            var (isPond, width) = (dice.Chance(PondShare), Widths.Pick(dice));
            if (!dice.Chance(Density) || !IsFree(place, ground))
                continue;
            var scale = width / PictureSize.X;
            var pose =
                Matrix4x4.CreateScale(dice.Chance(0.5f) ? scale : -scale, scale, 1)
                * Matrix4x4.CreateTranslation(place.WithZ(0));
            _landmarks.Add((isPond ? Pond : Stones, pose, isPond));
        }
    }

    public void Draw(DrawList list, GroundColours colours)
    {
        var water = colours.SecondTop.Mix(Palette.WaterTop, WaterTint);
        var stone = colours.Top.Mix(colours.Side, 0.38f);
        foreach (var (picture, pose, isPond) in _landmarks)
            list.AddPicture(picture, PictureSize, pose, isPond ? water : stone);
    }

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

    static Picture Draw(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake($"Ground {name}", PictureSize.X, PictureSize.Y, draw);
}
