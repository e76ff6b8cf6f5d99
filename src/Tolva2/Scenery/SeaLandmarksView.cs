using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>
/// Draws reefs, sandbanks, boats and the shadows of whales on the sea around the arena. Without them, a coast fills much of a wide
/// window with empty water. An arena always gets the same ones.
/// </summary>
public sealed class SeaLandmarksView : Visual
{
    /// <summary>How far from the ground the camera still sees the sea, in world units.</summary>
    const float VisibleSeaWidth = 38;

    /// <summary>Distance of the things from the ground, so that they lie beyond the surf. In world units.</summary>
    const float CoastDistance = 4;

    /// <summary>A coast with more points is simplified first, because every spot is compared with all of it.</summary>
    const int MaxCoastPoints = 300;

    /// <summary>How many spots in a region are tried.</summary>
    const int TriedSpots = 20;

    /// <summary>Boats and whales move on circles with this radius, in world units.</summary>
    const float CircleRadius = 6;
    const float UnitsPerSecond = 0.9f;

    /// <summary>Width and height of the regions that have one thing each, in world units.</summary>
    static readonly Vector2 RegionSize = new(30, 24);

    static readonly LandmarkPicture[] Pictures =
    [
        SeaPictures.Reef,
        SeaPictures.Boat,
        SeaPictures.Sandbank,
        SeaPictures.Whale,
    ];

    Landmark[] _landmarks = [];

    public required Camera Camera { get; init; }

    public override Bounds Bounds => Camera.GetVisibleBounds();

    /// <summary>Fills the sea around this ground. Sandbanks have the colours of its beach.</summary>
    public void Show(Vector2[] ground, GroundColours colours)
    {
        var step = ground.Length / MaxCoastPoints + 1;
        _landmarks = [.. PickLandmarks([.. ground.Where((_, i) => i % step == 0)], colours)];
    }

    protected override void Draw(DrawList list)
    {
        var view = Bounds;
        foreach (ref readonly var landmark in _landmarks.AsSpan())
            if (view.Grown(landmark.Radius).Contains(landmark.Position))
                list.AddPicture(
                    landmark.Picture,
                    LandmarkPicture.Size,
                    GetPose(landmark),
                    Colour.White
                );
    }

    static Matrix4x4 GetPose(in Landmark landmark)
    {
        var pose = Matrix4x4.CreateScale(landmark.Scale.X, landmark.Scale.Y, 1);
        if (landmark.IsMoving)
            pose *=
                Matrix4x4.CreateTranslation(0, -CircleRadius, 0)
                * Matrix4x4.CreateRotationZ(
                    landmark.StartAngle + Clock.Time * UnitsPerSecond / CircleRadius
                );
        return pose * Matrix4x4.CreateTranslation(landmark.Position.WithZ(0));
    }

    static IEnumerable<Landmark> PickLandmarks(Vector2[] ground, GroundColours colours)
    {
        var dice = new Dice(9);
        var sea = Bounds.Of(ground).Grown(VisibleSeaWidth);
        var (columns, rows) = (sea.Size.X / RegionSize.X, sea.Size.Y / RegionSize.Y);
        for (var row = 0; row < rows; row++)
        for (var column = 0; column < columns; column++)
        {
            // Neighbouring regions always have different things.
            var picture = Pictures[(column + 2 * row) % Pictures.Length];
            var isMoving = picture == SeaPictures.Boat || picture == SeaPictures.Whale;
            var width = picture.Widths.Pick(dice);
            var isMirrored = !isMoving && dice.Chance(0.5f);
            var radius = width / 2 + (isMoving ? CircleRadius : 0);
            var corner = sea.Min + new Vector2(column, row) * RegionSize;
            if (FindSpot(ground, corner, radius, dice) is { } spot)
                yield return new(
                    picture.GetOn(colours),
                    spot,
                    radius,
                    new Vector2(isMirrored ? -1 : 1, 1) * (width / LandmarkPicture.Size.X),
                    isMoving,
                    dice.Next() * MathF.Tau
                );
        }
    }

    /// <summary>Returns a spot in a region of the sea, or null if there is none between the surf and the end of the view.</summary>
    static Vector2? FindSpot(Vector2[] ground, Vector2 regionCorner, float radius, Dice dice)
    {
        for (var i = 0; i < TriedSpots; i++)
        {
            // Not near the border to the next region, which may have a thing there.
            var offset = new Vector2(0.2f) + 0.6f * new Vector2(dice.Next(), dice.Next());
            var spot = regionCorner + offset * RegionSize;
            if (
                !MeshUtils.IsPointInside(spot, ground)
                && !MeshUtils.IsNearOutline(spot, ground, radius + CoastDistance)
                && MeshUtils.IsNearOutline(spot, ground, radius + VisibleSeaWidth)
            )
                return spot;
        }
        return null;
    }

    readonly record struct Landmark(
        Picture Picture,
        Vector2 Position,
        float Radius,
        Vector2 Scale,
        bool IsMoving,
        float StartAngle
    );
}
