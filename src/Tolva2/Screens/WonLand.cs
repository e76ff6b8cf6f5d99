using Tolva2.Geometry;
using Tolva2.LevelEnd;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>What a feast is about, to stand behind whoever celebrates: a country, a continent, the globe.</summary>
static class WonLand
{
    /// <summary>As large as most land may be.</summary>
    public static readonly Vector2 Box = new(920, 700);

    const float Thickness = 30;
    const float Coast = 8;

    /// <summary>Of a continent, with all its bays and islands.</summary>
    const float FineThickness = 15;
    const float FineCoast = 5;
    const float Border = 3;
    const float Detail = 3;
    const int SideSteps = 5;
    const float PatternScale = 2;

    const float GlobeSize = 700;
    static readonly Insets Shade = new(30, 20, 30, 80);

    static readonly Colour Sea = "#49B8EC";
    static readonly Colour DeepSea = "#2F8FD6";

    /// <summary>In the colours of its new owner.</summary>
    public static Picture Country(WorldV3CountryModel country, SkinModel skin) =>
        Ground($"Won {country.Code} {LookOf(skin)}", [country.Points], Thickness, (drawing, land) =>
        {
            drawing.Fill(land, skin.ZoneColor);
            drawing.DrawInside(land, () =>
                drawing.DrawAt(
                    Vector2.Zero,
                    () => LandView.DrawPattern(drawing, skin.Pattern, Box / PatternScale),
                    PatternScale
                )
            );
            drawing.Stroke(land, Colour.White, Coast);
        });

    /// <summary>Nobody's yet, with its countries.</summary>
    public static Picture Continent(WorldV3ContinentModel continent)
    {
        var coasts = continent.Coasts.Where(coast => Touches(coast, continent.Bounds)).ToArray();
        var fit = Fit(coasts);
        return Ground($"Open {continent.Id}", coasts, FineThickness, (drawing, land) =>
        {
            drawing.Fill(land, Palette.Ground);
            drawing.DrawInside(land, () =>
            {
                foreach (var country in continent.Countries)
                    drawing.Stroke(
                        Shape.Polygons(
                            country.OutlineIslands.Select(fit.Place).SimplifyOutlines(Detail)
                        ),
                        Palette.GroundSide,
                        Border
                    );
            });
            drawing.Stroke(land, Palette.Gold, FineCoast);
        });
    }

    /// <summary>With all land in the colour of its owner.</summary>
    public static Picture Globe(SkinModel skin) =>
        Picture.GetOrMake(
            $"Won globe {LookOf(skin)}",
            GlobeSize,
            GlobeSize,
            drawing =>
            {
                var ball = Shape.Circle(GlobeSize / 2, GlobeSize / 2, GlobeSize / 2);
                drawing.DrawShadow(ball, Palette.Ink.WithAlpha(0.3f), 14, 40);
                drawing.Fill(ball, Sea, DeepSea);
                var lands = Shape.Polygons(
                    GlobeOutlines.Lands.Select(land =>
                        Array.ConvertAll(land, p => new Vector2(1 + p.X, 1 - p.Y) * GlobeSize / 2)
                    )
                );
                drawing.Fill(lands.Moved(0, 7), skin.ZoneColor.Darker(0.3f));
                drawing.Fill(lands, skin.ZoneColor);
                drawing.Stroke(lands, Colour.White, Border);
                drawing.Stroke(ball, Colour.White.WithAlpha(0.7f), Coast);
            },
            overhang: Shade
        );

    static string LookOf(SkinModel skin) => $"{skin.ZoneColor.ToHex()} {skin.Pattern}";

    static Picture Ground(
        string name,
        Vector2[][] lands,
        float thickness,
        Action<DrawingContext, Shape> paint
    )
    {
        var fit = Fit(lands);
        return Picture.GetOrMake(
            name,
            fit.Size.X,
            fit.Size.Y,
            drawing =>
            {
                var land = Shape.Polygons(lands.Select(fit.Place).SimplifyOutlines(Detail));
                drawing.DrawShadow(land, Palette.Ink.WithAlpha(0.3f), 14, thickness + 20);
                for (var down = thickness; down > 0; down -= thickness / SideSteps)
                    drawing.Fill(land.Moved(0, down), Palette.GroundSide);
                paint(drawing, land);
            },
            overhang: Shade
        );
    }

    static (Vector2 Size, Func<Vector2[], Vector2[]> Place) Fit(Vector2[][] lands)
    {
        var bounds = Bounds.Of([.. lands.SelectMany(land => land)]);
        var scale = Math.Min(Box.X / bounds.Size.X, Box.Y / bounds.Size.Y);
        return (bounds.Size * scale, land =>
            Array.ConvertAll(land, point =>
                new Vector2(point.X - bounds.Min.X, bounds.Max.Y - point.Y) * scale
            )
        );
    }

    static bool Touches(Vector2[] coast, Bounds area) => Array.Exists(coast, area.Contains);
}
