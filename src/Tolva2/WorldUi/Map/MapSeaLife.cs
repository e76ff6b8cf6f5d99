using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>
/// Draws boats and whales, which rock on the oceans of the map. When the camera is close, there are more of them, with islets and clouds
/// between them.
/// </summary>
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
    static readonly Picture Islet = CoastPictures.Islet;
    static readonly Picture Cloud = CoastPictures.WhiteCloud;
    static readonly Picture CloudShadow = CoastPictures.CloudShadow;
    static readonly Picture Palm = DecorationPictures.Palm();

    /// <summary>Width of the palm on an islet and its distance from the islet's middle, as fractions of the islet's width.</summary>
    const float PalmWidth = 0.5f;
    static readonly Vector2 PalmOffset = new(0.02f, 0.28f);

    /// <summary>Distance of a cloud's shadow from the cloud, as a fraction of the cloud's width.</summary>
    static readonly Vector2 ShadowOffset = new(0.1f, -0.3f);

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
        (Cloud, new(-705, 200), 56),
        (Whale, new(-640, 125), WhaleWidth),
        (Cloud, new(-240, 205), 46),
    ];

    /// <summary>Average distance between two things that are visible only from close up, in world units.</summary>
    const float NearSpacing = 52;

    /// <summary>Distance that these things keep from all coasts, in world units.</summary>
    const float NearCoastDistance = 13;

    /// <summary>Distance that they keep from the things that are always visible, in world units.</summary>
    const float NearDistanceToOthers = 45;

    /// <summary>
    /// Camera height up to which all of these things are visible. From higher up, ever fewer are, so that their number on the screen stays
    /// the same.
    /// </summary>
    const float NearHeight = 165;

    /// <summary>Greatest camera height from which any of them is visible.</summary>
    const float MaxNearHeight = 600;

    /// <summary>The same for those near a coast. They would touch it from higher up, where things on the sea look larger.</summary>
    const float MaxNearHeightBesideCoast = 230;

    /// <summary>Distance from all coasts at which things do not count as near a coast, in world units.</summary>
    const float DistantCoastDistance = 27;

    /// <summary>How slowly they fade before the camera height that hides them, as a fraction of that height.</summary>
    const float NearFade = 0.025f;

    /// <summary>Pictures of these things and their widths in world units if the camera is at its usual height.</summary>
    static readonly (Picture Picture, float Width)[] NearKinds =
    [
        (RedBoat, 17),
        (Cloud, 40),
        (Whale, 21),
        (Islet, 26),
        (GoldenBoat, 17),
        (Cloud, 32),
    ];

    /// <summary>Places of these things, their indices in <see cref="NearKinds"/>, and the camera heights that hide them.</summary>
    static readonly Lazy<(Vector2 Place, int Kind, float EndHeight)[]> Near = new(PickNear);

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
            DrawThing(list, view, swimmer.Picture, swimmer.Place, swimmer.Width * growth);
        foreach (var (place, kind, endHeight) in Near.Value)
        {
            var alpha = Math.Min((1 + _camera.Position.Z / endHeight) / NearFade, 1);
            var (picture, width) = NearKinds[kind];
            if (alpha > 0)
                DrawThing(list, view, picture, place, width * growth, alpha);
        }
    }

    void DrawThing(
        DrawList list,
        Bounds view,
        Picture picture,
        Vector2 place,
        float width,
        float alpha = 1
    )
    {
        if (!view.Grown(width).Contains(place))
            return;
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
                Colour.White.WithAlpha(alpha * MapStyle.SceneryAlpha)
            );
    }

    /// <summary>Picks random places on the open sea, but always the same ones.</summary>
    static (Vector2, int, float)[] PickNear()
    {
        var (dice, world) = (new Dice(1), CountryShape.World);
        var places = new List<(Vector2, int, float)>();
        for (var y = world.Min.Y; y < world.Max.Y; y += NearSpacing)
        for (var x = world.Min.X; x < world.Max.X; x += NearSpacing)
        {
            var place = new Vector2(x, y) + dice.PickPointInUnitCircle() * NearSpacing / 3;
            if (
                !Array.Exists(All, other =>
                    Vector2.Distance(other.Place, place) < NearDistanceToOthers
                ) && CoastTexture.World.IsOpenSea(place, NearCoastDistance)
            )
            {
                var maxHeight = CoastTexture.World.IsOpenSea(place, DistantCoastDistance)
                    ? MaxNearHeight
                    : MaxNearHeightBesideCoast;
                var endHeight = Math.Min(NearHeight / MathF.Sqrt(dice.Next()), maxHeight);
                places.Add((place, dice.Next(NearKinds.Length), endHeight));
            }
        }
        return [.. places];
    }
}
