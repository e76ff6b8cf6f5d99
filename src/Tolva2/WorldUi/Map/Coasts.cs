using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>A picture of some land, blurred: how near the next coast is, and what lies in the shade of it.</summary>
sealed class Coasts
{
    const float WorldPixelsPerUnit = 0.6f;
    const float WorldSoftness = 5.5f;

    static readonly Lazy<Coasts> DrawnWorld = new(() =>
        new(
            WorldAssets
                .Countries.SelectMany(country => country.OutlineIslands)
                .Concat(WorldAssets.UnplayableLand),
            new(
                CountryShape.World.Centre - WorldSeaView.WorldSize / 2,
                CountryShape.World.Centre + WorldSeaView.WorldSize / 2
            ),
            WorldPixelsPerUnit,
            WorldSoftness
        )
    );

    /// <param name="softness">From the coast to where nothing is seen of it, in units of the map.</param>
    public Coasts(IEnumerable<Vector2[]> lands, Bounds area, float pixelsPerUnit, float softness)
    {
        Area = area;
        var size = area.Size * pixelsPerUnit;
        var shapes = lands.Select(land =>
            Array.ConvertAll(land, point =>
                new Vector2(point.X - area.Min.X, area.Max.Y - point.Y) * pixelsPerUnit
            )
        );
        Page = BitmapTexture.Draw((int)size.X, (int)size.Y, drawing =>
            drawing.DrawShadow(
                Shape.Polygons(shapes),
                Colour.White,
                softness * pixelsPerUnit,
                offsetY: 0
            )
        );
    }

    /// <summary>Those of the whole world.</summary>
    public static Coasts World => DrawnWorld.Value;

    public BitmapTexture Page { get; }

    public Bounds Area { get; }
}
