using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>Draws boats and whales, which rock on the oceans of the map.</summary>
sealed class MapSeaLife : Visual
{
    /// <summary>Camera height from which boats and whales grow no more, because they would touch the coasts.</summary>
    const float MaxGrowthHeight = 1100;

    const float BoatWidth = 27;
    const float WhaleWidth = 33;

    const float RockingRadians = 0.07f;
    const float RockingSeconds = 3.4f;

    /// <summary>How far boats and whales rise and sink, as a fraction of their width.</summary>
    const float Bobbing = 0.03f;

    static readonly Picture RedBoat = FestivePictures.Boat(Palette.Danger);
    static readonly Picture GoldenBoat = FestivePictures.Boat(Palette.Gold);
    static readonly Picture Whale = CoastPictures.Whale;

    /// <summary>Places far from all coasts, and widths in world units if the camera is at its usual height.</summary>
    static readonly (Picture Picture, Vector2 Place, float Width)[] All =
    [
        (RedBoat, new(-150, 215), BoatWidth),
        (Whale, new(-215, 125), WhaleWidth),
        (GoldenBoat, new(-140, -80), BoatWidth),
        (Whale, new(-60, -190), WhaleWidth),
        (Whale, new(-430, -60), WhaleWidth),
        (RedBoat, new(-560, 60), BoatWidth),
        (RedBoat, new(235, -20), BoatWidth),
        (Whale, new(330, -130), WhaleWidth),
        (GoldenBoat, new(620, 60), BoatWidth),
        (Whale, new(50, 390), WhaleWidth),
    ];

    readonly Camera _camera;

    public MapSeaLife(Camera camera) => (_camera, RenderQueue) = (camera, MapRenderQueues.Scenery);

    public override Bounds Bounds => _camera.GetVisibleBounds(MapStyle.MaxThickness).Grown(1);

    protected override void Draw(DrawList list)
    {
        var view = Bounds;
        var growth = MathF.Sqrt(
            Math.Min(-_camera.Position.Z, MaxGrowthHeight) / MapStyle.ReferenceCameraHeight
        );
        foreach (ref readonly var swimmer in All.AsSpan())
        {
            var (picture, place, usualWidth) = swimmer;
            var width = usualWidth * growth;
            if (!view.Grown(width).Contains(place))
                continue;
            // The place makes each begin at another point of the movement.
            var phase = Clock.Time * MathF.Tau / RockingSeconds + place.X;
            place.Y += Bobbing * width * MathF.Cos(phase);
            list.AddPicture(
                picture,
                picture.Size * (width / picture.Size.X),
                Matrix4x4.CreateRotationZ(RockingRadians * MathF.Sin(phase))
                    * Matrix4x4.CreateTranslation(place.WithZ(MapStyle.Thickness)),
                Colour.White.WithAlpha(MapStyle.SceneryAlpha)
            );
        }
    }
}
