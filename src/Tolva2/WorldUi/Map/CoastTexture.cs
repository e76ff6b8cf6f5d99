using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Texture with the blurred shape of some land, from which the sea's shader draws foam, shadows, or the steps to deeper sea.
/// </summary>
sealed class CoastTexture
{
    const float WorldPixelsPerUnit = 0.6f;
    const float WorldBlurWidth = 6.5f;

    const float ShallowsPixelsPerUnit = 0.2f;
    const float ShallowsBlurWidth = 55;

    static readonly Lazy<CoastTexture> DrawnWorld = new(() =>
        new(GetWorldLand(), WorldMapBounds, WorldPixelsPerUnit, WorldBlurWidth)
    );

    static readonly Lazy<CoastTexture> DrawnShallows = new(() =>
        new(
            GetWorldLand().SelectMany(RepeatAroundGlobe),
            WorldMapBounds,
            ShallowsPixelsPerUnit,
            ShallowsBlurWidth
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

    /// <summary>Texture with a wide blur around the world's land, which tells shallow sea from deep sea.</summary>
    public static CoastTexture WorldShallows => DrawnShallows.Value;

    public BitmapTexture Texture { get; }

    public Bounds MapBounds { get; }

    static Bounds WorldMapBounds =>
        new(
            CountryShape.World.Centre - WorldSeaView.WorldSize / 2,
            CountryShape.World.Centre + WorldSeaView.WorldSize / 2
        );

    static IEnumerable<Vector2[]> GetWorldLand() =>
        WorldAssets
            .Countries.SelectMany(country => country.IslandOutlines)
            .Concat(WorldAssets.UnplayableLand);

    /// <summary>Adds the land beyond both edges of the map, so that its blur has no seam on a globe.</summary>
    static IEnumerable<Vector2[]> RepeatAroundGlobe(Vector2[] land)
    {
        var turn = new Vector2(WorldSeaView.WorldSize.X, 0);
        return
        [
            land,
            Array.ConvertAll(land, point => point - turn),
            Array.ConvertAll(land, point => point + turn),
        ];
    }
}
