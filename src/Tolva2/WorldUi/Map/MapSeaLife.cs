using Tolva2.Geometry;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>
/// Draws boats and whales, which rock on the oceans of the map, between islets and clouds. Some are visible from far away, more from
/// close up.
/// </summary>
sealed class MapSeaLife : Visual
{
    /// <summary>Camera height from which the things grow no more, because they would touch the coasts.</summary>
    const float MaxGrowthHeight = 1100;

    /// <summary>Width of a boat in world units if the camera is at <see cref="MapStyle.ReferenceCameraHeight"/>.</summary>
    const float UsualSize = 27;

    /// <summary>Distance that everything keeps from all coasts, in world units.</summary>
    const float CoastDistance = 13;

    /// <summary>Radius of the empty sea around a place, as a multiple of its size.</summary>
    const float FreeRadius = 1.5f;

    static readonly SeaThing[] Things =
    [
        SeaThing.RedBoat,
        SeaThing.Whale,
        SeaThing.Cloud,
        SeaThing.GoldenBoat,
        SeaThing.Whale,
        SeaThing.Islet,
    ];

    /// <summary>Places far from all coasts, the largest first.</summary>
    static readonly Lazy<FreePlace[]> Places = new(() =>
        [
            .. new FreePlaces(CountryShape.World, new(1)).FindForPictures(
                [100, 50, 26, 11],
                FreeRadius,
                place => CoastTexture.World.IsOpenSea(place, CoastDistance)
            ),
        ]
    );

    readonly Camera _camera;

    public MapSeaLife(Camera camera) => (_camera, RenderQueue) = (camera, MapRenderQueues.Scenery);

    public override Bounds Bounds => _camera.GetVisibleBounds(MapStyle.MaxThickness).Grown(1);

    protected override void Draw(DrawList list)
    {
        var height = Math.Min(-_camera.Position.Z, MaxGrowthHeight);
        var usualSize = UsualSize * MathF.Sqrt(height / MapStyle.ReferenceCameraHeight);
        var view = Bounds.Grown(2 * usualSize);
        for (var i = 0; i < Places.Value.Length; i++)
        {
            var place = Places.Value[i];
            var size = place.FitPicture(usualSize);
            if (size > 0 && view.Contains(place.Centre))
                Things[i % Things.Length]
                    .Draw(
                        list,
                        place.Centre.WithZ(MapStyle.Thickness),
                        size,
                        MapStyle.SceneryAlpha
                    );
        }
    }
}
