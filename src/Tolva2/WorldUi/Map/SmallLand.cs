namespace Tolva2.WorldUi;

/// <summary>Keeps a small country visible while a country beside it is raised.</summary>
sealed class SmallLand(MapLandView land, MapLandView[] nearLands) : Component
{
    /// <summary>Diagonal of the largest country that the side of a raised neighbour could hide, in world units.</summary>
    const float MaxDiagonal = 45;

    public static bool IsSmall(MapCountry country) =>
        country.Shape.Bounds.Size.Length() < MaxDiagonal;

    protected override void OnUpdate()
    {
        var isBesideRaised = false;
        foreach (var near in nearLands)
            isBesideRaised |= near.IsRaised;
        land.IsInFront = isBesideRaised && !land.IsRaised;
    }
}
