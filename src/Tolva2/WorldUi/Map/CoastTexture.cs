using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Texture with the blurred shape of some land, from which the sea's shader draws foam and shadows.</summary>
sealed class CoastTexture
{
    const float WorldPixelsPerUnit = 0.6f;
    const float WorldBlurWidth = 6.5f;

    static readonly Lazy<CoastTexture> DrawnWorld = new(() =>
        new(
            WorldAssets
                .Countries.SelectMany(country => country.IslandOutlines)
                .Concat(WorldAssets.UnplayableLand),
            new(
                CountryShape.World.Centre - WorldSeaView.WorldSize / 2,
                CountryShape.World.Centre + WorldSeaView.WorldSize / 2
            ),
            WorldPixelsPerUnit,
            WorldBlurWidth
        )
    );

    /// <summary>Draws the land inside the map bounds.</summary>
    /// <param name="blurWidth">How far the blur reaches from the coast into the sea, in world units.</param>
    public CoastTexture(
        IEnumerable<Vector2[]> landOutlines,
        Bounds mapBounds,
        float pixelsPerUnit,
        float blurWidth
    )
    {
        MapBounds = mapBounds;
        var size = mapBounds.Size * pixelsPerUnit;
        var shapes = landOutlines.Select(land =>
            Array.ConvertAll(land, point =>
                new Vector2(point.X - mapBounds.Min.X, mapBounds.Max.Y - point.Y) * pixelsPerUnit
            )
        );
        Texture = BitmapTexture.Draw((int)size.X, (int)size.Y, drawing =>
            drawing.DrawShadow(
                Shape.Polygons(shapes),
                Colour.White,
                blurWidth * pixelsPerUnit,
                offsetY: 0
            )
        );
    }

    /// <summary>Texture with the coasts of the whole world map.</summary>
    public static CoastTexture World => DrawnWorld.Value;

    public BitmapTexture Texture { get; }

    public Bounds MapBounds { get; }
}
