using Tolva2.Geometry;
using Tolva2.World;

namespace Tolva2.CountryUi;

/// <summary>Outlines of all land in the world, projected onto a globe with radius 1.</summary>
static class GlobeOutlines
{
    /// <summary>Largest distance of land from the centre of the globe, so that water stays visible all around.</summary>
    const float MaxLandRadius = 0.93f;

    /// <summary>Details of the coasts that are smaller than this are left out. 1 is the radius of the globe.</summary>
    const float MinDetailSize = 0.008f;

    /// <summary>Stretches the flat map before it is projected, because it is much wider than it is high.</summary>
    static readonly Vector2 Stretch = new(1, 1.35f);

    public static Vector2[] Rim { get; } =
    [.. Enumerable.Range(0, 90).Select(i => Maths.Direction(i * 4))];

    public static Vector2[][] LandOutlines => field ??= ProjectLandOutlines();

    static Vector2[][] ProjectLandOutlines()
    {
        Vector2[][] lands =
        [
            .. WorldAssets.Countries.SelectMany(country => country.IslandOutlines),
            .. WorldAssets.UnplayableLand,
        ];
        var map = Bounds.Of([.. lands.SelectMany(land => land)]);
        return lands
            .Select(land => Array.ConvertAll(land, ProjectPoint))
            .SimplifyOutlines(MinDetailSize);

        Vector2 ProjectPoint(Vector2 point)
        {
            var offset = (point - map.Centre) * Stretch / (map.Size.X / 2);
            var distance = Math.Min(offset.Length(), 1);
            return distance == 0
                ? offset
                : Vector2.Normalize(offset) * MathF.Sin(distance * MathF.PI / 2) * MaxLandRadius;
        }
    }
}
