using Tolva2.Geometry;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <summary>All land of the world on a disc of radius 1, as if that were a ball.</summary>
static class GlobeOutlines
{
    /// <summary>How near the outermost land comes to the rim.</summary>
    const float MaxLandRadius = 0.93f;

    /// <summary>Less than that of the radius is not seen.</summary>
    const float MinDetailSize = 0.008f;

    /// <summary>The flat map is twice as wide as it is high.</summary>
    static readonly Vector2 Stretch = new(1, 1.35f);

    public static Vector2[] Rim { get; } =
    [.. Enumerable.Range(0, 90).Select(i => Maths.Direction(i * 4))];

    public static Vector2[][] LandOutlines => field ??= ProjectLandOutlines();

    static Vector2[][] ProjectLandOutlines()
    {
        Vector2[][] lands =
        [
            .. WorldAssets.Countries.SelectMany(country => country.OutlineIslands),
            .. WorldAssets.UnplayableLand,
        ];
        var map = Bounds.Of([.. lands.SelectMany(land => land)]);
        return lands
            .Select(land => Array.ConvertAll(land, ProjectPoint))
            .SimplifyOutlines(MinDetailSize);

        Vector2 ProjectPoint(Vector2 point)
        {
            var way = (point - map.Centre) * Stretch / (map.Size.X / 2);
            var share = Math.Min(way.Length(), 1);
            return share == 0
                ? way
                : Vector2.Normalize(way) * MathF.Sin(share * MathF.PI / 2) * MaxLandRadius;
        }
    }
}
