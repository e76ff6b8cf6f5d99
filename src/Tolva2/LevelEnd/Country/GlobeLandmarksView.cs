using Tolva2.Scenery;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Scenery.MonumentPictures;

namespace Tolva2.LevelEnd;

/// <summary>Light and shade on a globe that shows all countries, and monuments and flags on its land.</summary>
sealed class GlobeLandmarksView : Element
{
    /// <summary>Width and height of a monument, as a fraction of the globe's width.</summary>
    const float MonumentSize = 0.115f;

    const float FlagScale = 0.42f;
    const float PictureSize = 720;
    const float RimWidth = 14;
    static readonly Colour Shade = "#0B6FB5";

    /// <summary>Feet of the monuments, from the back to the front. The middle of the globe is at 0, its edge at a distance of 1.</summary>
    static readonly (Picture Picture, Vector2 Foot)[] Monuments =
    [
        (OnionDomes, new(0.42f, 0.46f)),
        (MapleTree, new(-0.68f, 0.36f)),
        (IronTower, new(0.03f, 0.26f)),
        (Wall, new(0.62f, 0.22f)),
        (TorchStatue, new(-0.6f, 0.14f)),
        (Volcano, new(0.84f, 0.14f)),
        (Pyramids, new(0.2f, 0.04f)),
        (WhiteDome, new(0.52f, -0.02f)),
        (HillStatue, new(-0.42f, -0.38f)),
        (Sails, new(0.76f, -0.48f)),
    ];

    /// <summary>Countries with a flag, and the foot of its pole. They are where no monument is near.</summary>
    static readonly (string CountryCode, Vector2 Foot)[] FlagPlaces =
    [
        ("dk", new(-0.32f, 0.58f)),
        ("kz", new(0.3f, 0.28f)),
        ("mx", new(-0.78f, -0.02f)),
        ("cd", new(0.08f, -0.24f)),
        ("ar", new(-0.54f, -0.62f)),
    ];

    public GlobeLandmarksView(UiKit kit)
        : base("Landmarks")
    {
        foreach (var (countryCode, foot) in FlagPlaces)
        {
            var flag = Add(new FlagView(kit).On((foot + Vector2.One) / 2));
            flag.CountryCode = countryCode;
            flag.Object.LocalScale = new(FlagScale);
        }
    }

    protected override void Draw(Painter painter)
    {
        painter.Add(LightAndShade, LocalArea, Colour.White);
        var size = MonumentSize * Width;
        foreach (var (picture, foot) in Monuments)
        {
            var place = LocalArea.Centre + foot * Width / 2;
            painter.Add(picture, new(place.X - size / 2, place.Y, size, size), Colour.White);
        }
    }

    static Picture LightAndShade =>
        Picture.GetOrMake(
            "Light and shade on the globe",
            PictureSize,
            PictureSize,
            static drawing =>
            {
                const float radius = PictureSize / 2;
                var ball = Shape.Circle(radius, radius, radius - RimWidth);
                drawing.DrawInside(ball, () =>
                {
                    drawing.FillRadialGradient(
                        Shape.Circle(radius * 0.75f, radius * 0.7f, radius * 1.45f),
                        Shade.WithAlpha(0),
                        Shade.WithAlpha(0.45f)
                    );
                    drawing.FillRadialGradient(
                        Shape.Ellipse(radius * 0.62f, radius * 0.5f, radius * 0.6f, radius * 0.42f),
                        Colour.White.WithAlpha(0.3f),
                        Colour.White.WithAlpha(0)
                    );
                });
            }
        );
}
