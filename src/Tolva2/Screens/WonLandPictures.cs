using Tolva2.Geometry;
using Tolva2.LevelEnd;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>Makes pictures of land that the player has won, for celebrations: a country, a continent or the globe.</summary>
static class WonLandPictures
{
    /// <summary>Countries and continents are scaled to fit into this size, in canvas units.</summary>
    public static readonly Vector2 MaxPictureSize = new(920, 700);

    const float Depth = 30;
    const float CoastLineWidth = 8;

    /// <summary>Height of a continent's edge. It is lower than that of a country, because bays and islands are smaller.</summary>
    const float ContinentDepth = 15;
    const float ContinentCoastLineWidth = 5;
    const float BorderLineWidth = 3;
    const float MinPointDistance = 3;
    const float PatternScale = 2;

    const float GlobeSize = 700;
    static readonly Insets ShadowOverhang = new(30, 20, 30, 80);

    static readonly Colour Sea = "#49B8EC";
    static readonly Colour DeepSea = "#2F8FD6";

    /// <summary>Returns a picture of the country in the colours of the skin.</summary>
    public static Picture Country(WorldV3CountryModel country, SkinModel skin) =>
        GetLandPicture(
            $"Won {country.Code} {GetSkinCacheKey(skin)}",
            [country.Points],
            Depth,
            (drawing, land) =>
            {
                drawing.Fill(land, skin.ZoneColor);
                drawing.DrawInside(land, () =>
                    drawing.DrawAt(
                        Vector2.Zero,
                        () =>
                            LandView.DrawPattern(
                                drawing,
                                skin.Pattern,
                                MaxPictureSize / PatternScale
                            ),
                        PatternScale
                    )
                );
                drawing.Stroke(land, Colour.White, CoastLineWidth);
            }
        );

    /// <summary>Returns a picture of the continent with the borders of its countries, none of which is conquered yet.</summary>
    public static Picture Continent(WorldV3ContinentModel continent)
    {
        var coasts = continent
            .Coastlines.Where(coast => IsPartlyInside(coast, continent.Bounds))
            .ToArray();
        var fit = FitToMaxPictureSize(coasts);
        return GetLandPicture($"Open {continent.Id}", coasts, ContinentDepth, (drawing, land) =>
        {
            drawing.Fill(land, Palette.Ground);
            drawing.DrawInside(land, () =>
            {
                foreach (var country in continent.Countries)
                    drawing.Stroke(
                        Shape.Polygons(
                            country
                                .IslandOutlines.Select(fit.Place)
                                .SimplifyOutlines(MinPointDistance)
                        ),
                        Palette.GroundSide,
                        BorderLineWidth
                    );
            });
            drawing.Stroke(land, Palette.Gold, ContinentCoastLineWidth);
        });
    }

    /// <summary>Returns a picture of the globe on which all land has the colour of the skin.</summary>
    public static Picture Globe(SkinModel skin) =>
        Picture.GetOrMake(
            $"Won globe {GetSkinCacheKey(skin)}",
            GlobeSize,
            GlobeSize,
            drawing =>
            {
                var ball = Shape.Circle(GlobeSize / 2, GlobeSize / 2, GlobeSize / 2);
                drawing.DrawShadow(ball, Palette.Ink.WithAlpha(0.3f), 14, 40);
                drawing.Fill(ball, Sea, DeepSea);
                var lands = Shape.Polygons(
                    GlobeOutlines.LandOutlines.Select(land =>
                        Array.ConvertAll(land, p => new Vector2(1 + p.X, 1 - p.Y) * GlobeSize / 2)
                    )
                );
                drawing.Fill(lands.Transformed(0, 7), skin.ZoneColor.Darker(0.3f));
                drawing.Fill(lands, skin.ZoneColor);
                drawing.Stroke(lands, Colour.White, BorderLineWidth);
                drawing.Stroke(ball, Colour.White.WithAlpha(0.7f), CoastLineWidth);
            },
            overhang: ShadowOverhang
        );

    static string GetSkinCacheKey(SkinModel skin) => $"{skin.ZoneColor.ToHex()} {skin.Pattern}";

    static Picture GetLandPicture(
        string name,
        Vector2[][] outlines,
        float depth,
        Action<DrawingContext, Shape> drawSurface
    )
    {
        var fit = FitToMaxPictureSize(outlines);
        return Picture.GetOrMake(
            name,
            fit.Size.X,
            fit.Size.Y,
            drawing =>
            {
                var land = Shape.Polygons(
                    outlines.Select(fit.Place).SimplifyOutlines(MinPointDistance)
                );
                drawing.DrawShadow(land, Palette.Ink.WithAlpha(0.3f), 14, depth + 20);
                drawing.DrawSide(land, depth, Palette.GroundSide);
                drawSurface(drawing, land);
            },
            overhang: ShadowOverhang
        );
    }

    static (Vector2 Size, Func<Vector2[], Vector2[]> Place) FitToMaxPictureSize(
        Vector2[][] outlines
    )
    {
        var bounds = Bounds.Of([.. outlines.SelectMany(land => land)]);
        var scale = Math.Min(MaxPictureSize.X / bounds.Size.X, MaxPictureSize.Y / bounds.Size.Y);
        return (bounds.Size * scale, land =>
            Array.ConvertAll(land, point =>
                new Vector2(point.X - bounds.Min.X, bounds.Max.Y - point.Y) * scale
            )
        );
    }

    static bool IsPartlyInside(Vector2[] coast, Bounds bounds) =>
        Array.Exists(coast, bounds.Contains);
}
