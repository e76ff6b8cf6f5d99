namespace Tolva2.WorldUi;

/// <summary>
/// Adapts tiny land that nobody can own to the player's land, if that surrounds most of it. Steps and rims would fill most of such
/// a small gap.
/// </summary>
sealed class TinyLand(MapLandView land, MapLandView[] neighbours) : Component
{
    /// <summary>Diagonal of the largest tiny land, in world units.</summary>
    const float MaxDiagonal = 15;

    /// <summary>Whether the land is tiny and lies between countries, not at the sea.</summary>
    public static bool IsTiny(LandOutline land) =>
        Bounds.Of(land.Points).Size.Length() < MaxDiagonal && !land.IsCoast.Contains(true);

    protected override void OnUpdate()
    {
        var ownCount = 0;
        foreach (var neighbour in neighbours)
            if (neighbour.IsOwn)
                ownCount++;
        land.SetSurroundedByOwn(2 * ownCount > neighbours.Length);
    }
}
