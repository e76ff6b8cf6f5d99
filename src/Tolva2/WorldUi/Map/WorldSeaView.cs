using Tolva2.Scenery;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Draws the sea on the flat map, with shallow water and a shadow around all land.</summary>
sealed class WorldSeaView : Visual
{
    /// <summary>Place of one wave texture in the world. It repeats everywhere.</summary>
    static readonly Bounds WaveTile = new(Vector2.Zero, new(260));

    /// <summary>Size of the world map in world units. On a globe, the map repeats after this distance.</summary>
    public static readonly Vector2 WorldSize = new(1536, 1024);

    static readonly Bounds World = new(
        CountryShape.World.Centre - WorldSize / 2,
        CountryShape.World.Centre + WorldSize / 2
    );

    static readonly Lazy<BitmapTexture> DrawnCoasts = new(DrawCoasts);

    public WorldSeaView() => RenderQueue = MapRenderQueues.Sea;

    /// <summary>Picture of the shallow water and the shadow around all land, one pixel for each world unit.</summary>
    public static BitmapTexture Coasts => DrawnCoasts.Value;

    public required Camera Camera { get; init; }

    public override Bounds Bounds => Camera.GetVisibleBounds(MapStyle.Thickness).Grown(1);

    protected override void Draw(DrawList list)
    {
        var view = Bounds;
        AddRectangle(list, null, view, World, (Palette.WaterTop, Palette.WaterBottom));
        AddRectangle(list, Coasts, World, World, (Colour.White, Colour.White));
        // From far away, the waves would be a pattern of many small lines.
        var waves = Colour.White.WithAlpha(
            Math.Min(MapStyle.ReferenceCameraHeight / -Camera.Position.Z, 1)
        );
        AddRectangle(list, SeaView.Waves, view, WaveTile, (waves, waves));
    }

    /// <param name="textureArea">Place of the texture in the world.</param>
    static void AddRectangle(
        DrawList list,
        Texture? texture,
        Bounds area,
        Bounds textureArea,
        (Colour Top, Colour Bottom) colours
    )
    {
        var (min, max) = (area.Min, area.Max);
        list.Add(
            texture,
            null,
            [
                MakeCorner(min, colours.Bottom),
                MakeCorner(min.WithX(max.X), colours.Bottom),
                MakeCorner(max, colours.Top),
                MakeCorner(max.WithX(min.X), colours.Top),
            ],
            DrawList.QuadIndices
        );

        DrawVertex MakeCorner(Vector2 place, Colour colour) =>
            new(
                place.WithZ(MapStyle.Thickness),
                new Vector2(place.X - textureArea.Min.X, textureArea.Max.Y - place.Y)
                    / textureArea.Size,
                colour.ToRgba()
            );
    }

    static BitmapTexture DrawCoasts()
    {
        var land = Shape.Polygons(
            WorldAssets
                .Countries.SelectMany(country => country.IslandOutlines)
                .Concat(WorldAssets.UnplayableLand)
                .Select(outline =>
                    Array.ConvertAll(outline, point => new Vector2(
                        point.X - World.Min.X,
                        World.Max.Y - point.Y
                    ))
                )
        );
        return BitmapTexture.Draw((int)WorldSize.X, (int)WorldSize.Y, drawing =>
        {
            drawing.DrawShadow(land, Colour.White.WithAlpha(0.4f), blur: 5, offsetY: 3);
            drawing.DrawShadow(land, Palette.Ink.WithAlpha(0.35f), blur: 1.5f, offsetY: 4);
        });
    }
}
