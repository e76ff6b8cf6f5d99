namespace Tolva2.WorldUi;

/// <summary>
/// Outline of a piece of land on the map, and which of its points lie on a coast, not on a border. Small islands are lower and
/// have thinner borders than a mainland, the largest piece of land of a country.
/// </summary>
public sealed record LandOutline(Vector2[] Points, bool[] IsCoast)
{
    /// <summary>
    /// Land with a shorter diagonal has a thinner border, or else groups of small islands would look all white.
    /// </summary>
    const float SmallLandDiagonal = 40;

    /// <summary>Border width of the smallest islands, as a fraction of the usual width.</summary>
    const float MinEdgeWidth = 0.4f;

    /// <summary>Islands with a shorter diagonal are lower, or else they would look like pegs.</summary>
    public const float LowLandDiagonal = 22;

    /// <summary>Height of the lowest islands, as a fraction of the usual height.</summary>
    const float MinLandHeight = 0.2f;

    /// <summary>
    /// Islands with a shorter diagonal beside a mainland are lower and have thinner borders, or else many close together would look like
    /// stacked crates.
    /// </summary>
    const float SideIslandDiagonal = 100;
    const float SideIslandFactor = 0.5f;

    public bool HasNeighbours => IsCoast.Contains(false);

    float Diagonal => Bounds.Of(Points).Size.Length();

    /// <summary>Makes the outline of an island, or that of land inside a country if there is no coast.</summary>
    public static LandOutline Make(Vector2[] points, bool isCoast) =>
        new(points, [.. Enumerable.Repeat(isCoast, points.Length)]);

    /// <summary>Returns the width of the border around the land, as a fraction of the usual width.</summary>
    public float GetBorderWidth(LandOutline mainland) =>
        Math.Clamp(Diagonal / SmallLandDiagonal, MinEdgeWidth, 1) * GetIslandFactor(mainland);

    /// <summary>Returns how far the top of the land lies below that of a mainland, as a fraction of the usual height.</summary>
    public float GetTopDepth(LandOutline mainland) => 1 - GetHeight(mainland);

    /// <summary>Returns how high the land is, as a fraction of the usual height. Land with neighbours is as high as these.</summary>
    public float GetHeight(LandOutline mainland) =>
        HasNeighbours
            ? 1
            : Math.Clamp(Diagonal / LowLandDiagonal, MinLandHeight, 1) * GetIslandFactor(mainland);

    /// <summary>Returns how high the land and how wide its border is, as a fraction of those of a mainland.</summary>
    float GetIslandFactor(LandOutline mainland) =>
        this != mainland && IsCoast.Contains(true) && Diagonal < SideIslandDiagonal
            ? SideIslandFactor
            : 1;
}
