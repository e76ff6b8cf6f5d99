using Tolva2.Geometry;

namespace Tolva2.Stage;

/// <summary>Finds ground with two owners. Only land that changed since the last look is compared again.</summary>
sealed class Surveyor
{
    /// <summary>In square units: what rounding leaves along a long border.</summary>
    const float Crumb = 0.05f;

    readonly Dictionary<Zone, Vector2[]> _known = [];

    public IEnumerable<(Zone, Zone, float Area)> FindSharedGround()
    {
        if (ServiceController.TryGet<GameplayZonesManager>()?.GetZones() is not { } lands)
            yield break;
        var changed = lands.FindAll(HasChanged);
        foreach (var land in changed)
        foreach (var other in lands)
            if (
                land != other
                && land.IsIntersecting(other)
                && TolvaClipper.TryGetOverlapSurfaceArea(
                    land.ZonePoints,
                    other.ZonePoints,
                    out var area
                )
                && area > Crumb
            )
                yield return (land, other, area);
    }

    bool HasChanged(Zone land)
    {
        if (_known.TryGetValue(land, out var outline) && outline == land.ZonePoints)
            return false;
        _known[land] = land.ZonePoints;
        return true;
    }
}
