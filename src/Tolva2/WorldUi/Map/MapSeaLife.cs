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

    const float RockingRadians = 0.07f;
    const float RockingSeconds = 3.4f;

    /// <summary>How far boats and whales rise and sink, as a fraction of their width.</summary>
    const float Bobbing = 0.03f;

    static readonly Picture Islet = CoastPictures.Islet;
    static readonly Picture Cloud = CoastPictures.WhiteCloud;
    static readonly Picture CloudShadow = CoastPictures.CloudShadow;
    static readonly Picture Palm = DecorationPictures.Palm();

    /// <summary>Width of the palm on an islet and its distance from the islet's middle, as fractions of the islet's width.</summary>
    const float PalmWidth = 0.5f;
    static readonly Vector2 PalmOffset = new(0.02f, 0.28f);

    /// <summary>Distance of a cloud's shadow from the cloud, as a fraction of the cloud's width.</summary>
    static readonly Vector2 ShadowOffset = new(0.1f, -0.3f);

    /// <summary>What is on the sea, and its width as a multiple of that of a boat.</summary>
    static readonly (Picture Picture, float Width)[] Things =
    [
        (FestivePictures.Boat(Palette.Danger), 1),
        (CoastPictures.Whale, 1.2f),
        (Cloud, 1.9f),
        (FestivePictures.Boat(Palette.Gold), 1),
        (CoastPictures.Whale, 1.2f),
        (Islet, 1.5f),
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
            var (picture, width) = Things[i % Things.Length];
            width *= place.FitPicture(usualSize);
            if (width > 0 && view.Contains(place.Centre))
                DrawThing(list, picture, place.Centre, width);
        }
    }

    static void DrawThing(DrawList list, Picture picture, Vector2 place, float width)
    {
        var rotation = 0f;
        if (picture == Cloud)
            Draw(CloudShadow, place + ShadowOffset * width, width);
        else if (picture != Islet)
        {
            // The place makes each begin at another point of the movement.
            var phase = Clock.Time * MathF.Tau / RockingSeconds + place.X;
            place.Y += Bobbing * width * MathF.Cos(phase);
            rotation = RockingRadians * MathF.Sin(phase);
        }
        Draw(picture, place, width);
        if (picture == Islet)
            Draw(Palm, place + PalmOffset * width, PalmWidth * width);

        void Draw(Picture drawn, Vector2 centre, float drawnWidth) =>
            list.AddPicture(
                drawn,
                drawn.Size * (drawnWidth / drawn.Size.X),
                Matrix4x4.CreateRotationZ(rotation)
                    * Matrix4x4.CreateTranslation(centre.WithZ(MapStyle.Thickness)),
                Colour.White.WithAlpha(MapStyle.SceneryAlpha)
            );
    }
}
