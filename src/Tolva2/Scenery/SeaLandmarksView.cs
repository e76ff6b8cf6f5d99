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
    const float VisibleSeaWidth = 42;

    /// <summary>Distance from the middle of the things to the ground, so that they lie beyond the surf. In world units.</summary>
    const float CoastDistance = 12.5f;

    /// <summary>A coast with more points is simplified first, because every spot is compared with all of it.</summary>
    const int MaxCoastPoints = 300;

    /// <summary>Boats and whales move on circles with this radius, in world units.</summary>
    const float CircleRadius = 6;
    const float UnitsPerSecond = 0.9f;

    /// <summary>Radius of the area in which each thing is alone, in world units.</summary>
    const float FreeRadius = 11;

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
        var places = new FreePlaces(Bounds.Of(ground).Grown(VisibleSeaWidth), dice);
        foreach (var (i, place) in places.Find(spacing: 6, FreeRadius, IsVisibleSea).Index())
        {
            var picture = Pictures[i % Pictures.Length];
            var isMoving = picture == SeaPictures.Boat || picture == SeaPictures.Whale;
            var width = picture.Widths.Pick(dice);
            var isMirrored = !isMoving && dice.Chance(0.5f);
            yield return new(
                picture.GetOn(colours),
                place,
                width / 2 + CircleRadius,
                new Vector2(isMirrored ? -1 : 1, 1) * (width / LandmarkPicture.Size.X),
                isMoving,
                dice.Next() * MathF.Tau
            );
        }

        bool IsVisibleSea(Vector2 place) =>
            !MeshUtils.IsPointInside(place, ground)
            && !MeshUtils.IsNearOutline(place, ground, CoastDistance)
            && MeshUtils.IsNearOutline(place, ground, VisibleSeaWidth);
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
