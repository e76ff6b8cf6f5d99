using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Texture that says how far each place in the sea is from the coast. The sea's shader draws surf and shadows from it. Its alpha is 1
/// on land, and 0 from <see cref="MaxDistance"/> on. Its red is the same, but ignores small islands.
/// </summary>
sealed class CoastTexture
{
    /// <summary>Distance from the coast at which the alpha is 0, in world units.</summary>
    public const float MaxDistance = 7;

    const float WorldPixelsPerUnit = 0.8f;
    const float ShallowsPixelsPerUnit = 0.2f;
    const float ShallowsBlurWidth = 55;

    /// <summary>
    /// Opacity of the wide blur from which the sea is shallow. Greater ones are cut off, so that the texture has finer steps below.
    /// </summary>
    public const float MaxShallowsOpacity = 0.32f;

    /// <summary>How many pixels on each side are averaged to smooth the steps of the wide blur.</summary>
    const int ShallowsSmoothing = 3;

    static readonly Lazy<CoastTexture> DrawnWorld = new(() =>
        new([.. GetWorldLand()], WorldMapBounds, WorldPixelsPerUnit)
    );

    static readonly Lazy<BitmapTexture> DrawnShallows = new(DrawShallows);

    /// <summary>Draws the land inside the map bounds.</summary>
    public CoastTexture(
        IReadOnlyList<Vector2[]> landOutlines,
        Bounds mapBounds,
        float pixelsPerUnit
    )
    {
        MapBounds = mapBounds;
        var size = mapBounds.Size * pixelsPerUnit;
        Vector2[][] lands =
        [
            .. landOutlines.Select(land => ToPixels(land, mapBounds, pixelsPerUnit)),
        ];
        var isLarge = lands.ToLookup(land =>
            Bounds.Of(land).Size.Length() >= LandOutline.LowLandDiagonal * pixelsPerUnit
        );
        Texture = BitmapTexture.Draw((int)size.X, (int)size.Y, drawing =>
        {
            drawing.Fill(Shape.Polygons(isLarge[false]), Colour.Black);
            drawing.Fill(Shape.Polygons(isLarge[true]), Colour.White);
        });
        foreach (var group in isLarge)
        foreach (var land in group)
            for (var i = 0; i < land.Length; i++)
                AddSeaAround(
                    land[i],
                    land[(i + 1) % land.Length],
                    MaxDistance * pixelsPerUnit,
                    group.Key
                );
    }

    /// <summary>Texture with the coasts of the whole world map.</summary>
    public static CoastTexture World => DrawnWorld.Value;

    /// <summary>Texture with a wide blur around the world's land, which tells shallow sea from deep sea.</summary>
    public static BitmapTexture WorldShallows => DrawnShallows.Value;

    public BitmapTexture Texture { get; }

    public Bounds MapBounds { get; }

    static Bounds WorldMapBounds =>
        new(
            CountryShape.World.Centre - WorldSeaView.WorldSize / 2,
            CountryShape.World.Centre + WorldSeaView.WorldSize / 2
        );

    /// <summary>Returns whether there is only sea around a place, up to about this distance in world units.</summary>
    public bool IsOpenSea(Vector2 place, float distance)
    {
        var step = Math.Max(0, distance - MaxDistance);
        for (var x = -step; x <= step; x += MaxDistance / 2)
        for (var y = -step; y <= step; y += MaxDistance / 2)
            if (IsNearCoast(place + new Vector2(x, y)))
                return false;
        return true;
    }

    bool IsNearCoast(Vector2 place)
    {
        var pixel =
            new Vector2(place.X - MapBounds.Min.X, MapBounds.Max.Y - place.Y) / MapBounds.Size;
        var (x, y) = ((int)(pixel.X * Texture.Width), (int)(pixel.Y * Texture.Height));
        return x < 0
            || y < 0
            || x >= Texture.Width
            || y >= Texture.Height
            || Texture.Pixels[(y * Texture.Width + x) * 4 + 3] > 0;
    }

    /// <summary>Writes the distance from one edge of an outline into the pixels around it. Values of nearer edges stay.</summary>
    void AddSeaAround(Vector2 start, Vector2 end, float maxDistance, bool isLarge)
    {
        var size = new Vector2(Texture.Width, Texture.Height);
        var min = Vector2.Clamp(Vector2.Min(start, end) - new Vector2(maxDistance), default, size);
        var max = Vector2.Clamp(Vector2.Max(start, end) + new Vector2(maxDistance), default, size);
        for (var y = (int)min.Y; y < (int)max.Y; y++)
        for (var x = (int)min.X; x < (int)max.X; x++)
        {
            var pixel = Texture.Pixels.AsSpan((y * Texture.Width + x) * 4, 4);
            if (pixel[isLarge ? 0 : 3] == byte.MaxValue)
                continue;
            var distance = GetDistance(new(x + 0.5f, y + 0.5f)) / maxDistance;
            var nearness = (byte)(byte.MaxValue * Math.Max(1 - distance, 0));
            pixel[3] = Math.Max(pixel[3], nearness);
            if (isLarge)
                pixel[0] = Math.Max(pixel[0], nearness);
        }

        float GetDistance(Vector2 pixel)
        {
            var edge = end - start;
            var share = Vector2.Dot(pixel - start, edge) / Math.Max(edge.LengthSquared(), 1e-6f);
            return Vector2.Distance(pixel, start + edge * Math.Clamp(share, 0, 1));
        }
    }

    static BitmapTexture DrawShallows()
    {
        var size = WorldSeaView.WorldSize * ShallowsPixelsPerUnit;
        var shapes = GetWorldLand()
            .SelectMany(RepeatAroundGlobe)
            .Select(land => ToPixels(land, WorldMapBounds, ShallowsPixelsPerUnit));
        var texture = BitmapTexture.Draw((int)size.X, (int)size.Y, drawing =>
            drawing.DrawShadow(
                Shape.Polygons(shapes),
                Colour.White,
                ShallowsBlurWidth * ShallowsPixelsPerUnit,
                offsetY: 0
            )
        );
        SmoothShallows(texture);
        return texture;
    }

    /// <summary>
    /// Averages neighbouring pixels, and stretches the opacities up to <see cref="MaxShallowsOpacity"/> over all 256 steps. The edges of
    /// the deep sea would show the single pixels otherwise.
    /// </summary>
    static void SmoothShallows(BitmapTexture texture)
    {
        var (width, height) = (texture.Width, texture.Height);
        var opacities = new float[width * height];
        for (var i = 0; i < opacities.Length; i++)
            opacities[i] = texture.Pixels[i * 4 + 3];
        // The left and right edges of the map meet on a globe.
        opacities = Average((x, y, offset) => opacities[y * width + (x + offset + width) % width]);
        opacities = Average(
            (x, y, offset) => opacities[Math.Clamp(y + offset, 0, height - 1) * width + x]
        );
        for (var i = 0; i < opacities.Length; i++)
            texture.Pixels[i * 4 + 3] = (byte)
                Math.Min(MathF.Round(opacities[i] / MaxShallowsOpacity), byte.MaxValue);

        float[] Average(Func<int, int, int, float> getOpacity)
        {
            var averages = new float[width * height];
            for (var i = 0; i < averages.Length; i++)
            for (var offset = -ShallowsSmoothing; offset <= ShallowsSmoothing; offset++)
                averages[i] +=
                    getOpacity(i % width, i / width, offset) / (2 * ShallowsSmoothing + 1);
            return averages;
        }
    }

    static Vector2[] ToPixels(Vector2[] outline, Bounds mapBounds, float pixelsPerUnit) =>
        Array.ConvertAll(outline, point =>
            new Vector2(point.X - mapBounds.Min.X, mapBounds.Max.Y - point.Y) * pixelsPerUnit
        );

    static IEnumerable<Vector2[]> GetWorldLand() =>
        CountryShape
            .All.SelectMany(country => country.Lands)
            .Concat(WorldAssets.UnplayableLand.Select(land => OutlineRounding.Round(land).Points));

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
