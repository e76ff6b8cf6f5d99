namespace Tolva2.WorldUi;

/// <summary>Outline of a piece of land on the map, and which of its points lie on a coast, not on a border.</summary>
public sealed record LandOutline(Vector2[] Points, bool[] IsCoast)
{
    /// <summary>Makes the outline of an island, or that of land inside a country if there is no coast.</summary>
    public static LandOutline Make(Vector2[] points, bool isCoast) =>
        new(points, [.. Enumerable.Repeat(isCoast, points.Length)]);
}
