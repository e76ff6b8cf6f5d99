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
    const float ContinentDepth = 22;
    const float BorderLineWidth = 3;
    const float MinPointDistance = 3;
    const float PatternScale = 2;

    const float GlobeSize = 700;
    static readonly Insets ShadowOverhang = new(50, 50, 50, 80);

    /// <summary>How far each of the two bands of shallow water reaches from the coast of a continent.</summary>
    static readonly float[] ShallowsWidths = [44, 22];

    /// <summary>Returns a picture of the country in the colours of the skin.</summary>
    public static Picture Country(WorldV3CountryModel country, SkinModel skin) =>
        GetLandPicture(
            $"Won {country.Code} {GetSkinCacheKey(skin)}",
            [country.Points],
            Depth,
            Palette.GroundSide,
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
        var borderColour = Palette.FreeLand.Mix(Palette.FreeLandHills, 0.7f);
        return GetLandPicture(
            $"Open {continent.Id}",
            coasts,
            ContinentDepth,
            Palette.FreeLandSide.Darker(0.16f),
            (drawing, land) =>
            {
                drawing.Fill(land, Palette.FreeLand);
                drawing.DrawInside(land, () =>
                {
                    foreach (var country in continent.Countries)
                        drawing.Stroke(
                            Shape.Polygons(
                                country
                                    .IslandOutlines.Select(fit.Place)
                                    .SimplifyOutlines(MinPointDistance)
                            ),
                            borderColour,
                            BorderLineWidth
                        );
                });
                drawing.Stroke(land, borderColour, BorderLineWidth);
            },
            ShallowsWidths
        );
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
                drawing.Fill(ball, Palette.WaterTop, Palette.WaterBottom);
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
        Colour side,
        Action<DrawingContext, Shape> drawSurface,
        params float[] shallowsWidths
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
                foreach (var width in shallowsWidths)
                    drawing.Stroke(land.Transformed(0, depth), Palette.InnerShallows, 2 * width);
                drawing.DrawShadow(land, Palette.Ink.WithAlpha(0.3f), 14, depth + 20);
                drawing.DrawSide(land, depth, side);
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
