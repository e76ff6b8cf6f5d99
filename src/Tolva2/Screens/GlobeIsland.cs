using Tolva2.Geometry;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>Makes the globe on which the character stands when the player owns the whole world.</summary>
static class GlobeIsland
{
    const float BorderLineWidth = 3;
    const float MinPointDistance = 3;

    const float GlobeRadius = 480;

    /// <summary>Width of the world map, and the longitude of its middle in degrees. It is a Miller projection.</summary>
    const float MapWidth = 1500;
    const float MapCentreLongitude = 10.7f;

    /// <summary>Longitude and latitude of the point on the globe that is nearest to the viewer, in degrees.</summary>
    static readonly Vector2 GlobeFront = new(32, -6);

    static readonly Vector2 Middle = IslandGround.PictureSize / 2;

    /// <summary>The middle of the globe is at the surface of the sea, so that its northern half is visible.</summary>
    static readonly Vector2 GlobeCentre = Middle + new Vector2(0, 210);

    const float WaterY = 550;

    /// <summary>Where the globe comes out of the sea.</summary>
    static readonly Shape GlobeWaterline = Shape.Ellipse(Middle.X, WaterY, 480, 75);

    /// <summary>Monuments on the visible half of the globe, with their feet relative to the middle of the picture.</summary>
    static readonly (Picture Picture, Vector2 Foot, float Scale)[] GlobeMonuments =
    [
        (MonumentPictures.Pyramids, new(5, 22), 1.15f),
        (MonumentPictures.ClayTowers, new(-208, -62), 1.15f),
        (MonumentPictures.WhiteDome, new(325, -32), 1.15f),
        (MonumentPictures.Baobab, new(30, -240), 1.15f),
    ];

    /// <summary>
    /// Returns a globe that rises from the sea. All its land has the colour of the skin. The character is small and stands at the
    /// back, so that the player sees all of the land.
    /// </summary>
    public static VictoryGround Make(SkinModel skin) =>
        new(MakeIsland(skin), Y: -140, PedestalPlace: new(0, 194), PedestalSize: 245);

    static Island MakeIsland(SkinModel skin) =>
        new(
            Picture.GetOrMake(
                $"Won globe {GetSkinCacheKey(skin)}",
                IslandGround.PictureSize.X,
                IslandGround.PictureSize.Y,
                drawing => DrawGlobe(drawing, skin),
                overhang: IslandGround.Overhang
            ),
            GlobeMonuments
        );

    static void DrawGlobe(DrawingContext drawing, SkinModel skin)
    {
        var ball = Shape.Circle(GlobeCentre.X, GlobeCentre.Y, GlobeRadius);
        var visible = ball.Intersect(
            Shape.Box(0, 0, IslandGround.PictureSize.X, WaterY).With(GlobeWaterline)
        );
        IslandGround.DrawFoam(drawing, GlobeWaterline);
        drawing.Fill(visible, Palette.WaterTop, Palette.WaterBottom);
        var lands = Shape.Polygons(
            WorldAssets
                .Countries.SelectMany(country => country.IslandOutlines)
                .Concat(WorldAssets.UnplayableLand)
                .Select(ProjectOntoGlobe)
                .Where(land => land.Length > 0)
                .SimplifyOutlines(MinPointDistance)
        );
        drawing.DrawInside(visible, () =>
        {
            drawing.Fill(lands.Transformed(0, 9), skin.ZoneColor.Darker(0.35f));
            drawing.Fill(lands, skin.ZoneColor);
            drawing.Stroke(lands, Colour.White, BorderLineWidth);
            // Towards its edge, the globe becomes darker.
            for (var width = 30; width <= 150; width += 30)
                drawing.Stroke(ball, Palette.Ink.WithAlpha(0.07f), width);
            drawing.FillRadialGradient(
                Shape.Ellipse(GlobeCentre.X - 210, GlobeCentre.Y - 300, 220, 140),
                Colour.White.WithAlpha(0.35f),
                Colour.White.WithAlpha(0)
            );
        });
        drawing.Stroke(visible, Colour.White.WithAlpha(0.7f), 5);
    }

    /// <summary>Returns where an outline of the world map is on the globe's picture, or nothing if it is on the far side.</summary>
    static Vector2[] ProjectOntoGlobe(Vector2[] outline)
    {
        var isVisible = false;
        var points = Array.ConvertAll(outline, point =>
        {
            var (x, y) = (point.X * MathF.Tau / MapWidth, point.Y * MathF.Tau / MapWidth);
            var longitude = x + float.DegreesToRadians(MapCentreLongitude - GlobeFront.X);
            var latitude = 2.5f * MathF.Atan(MathF.Exp(0.8f * y)) - 0.625f * MathF.PI;
            var place = Vector3.Transform(
                new Vector3(
                    MathF.Cos(latitude) * MathF.Sin(longitude),
                    MathF.Sin(latitude),
                    MathF.Cos(latitude) * MathF.Cos(longitude)
                ),
                Maths.EulerRotation(GlobeFront.Y, 0, 0)
            );
            isVisible |= place.Z > 0;
            // Places on the far side are moved to the edge.
            var offset = place.Z > 0 ? place.XY() : Vector2.Normalize(place.XY());
            return GlobeCentre + new Vector2(offset.X, -offset.Y) * GlobeRadius;
        });
        return isVisible ? points : [];
    }

    static string GetSkinCacheKey(SkinModel skin) => $"{skin.ZoneColor.ToHex()} {skin.Pattern}";
}
