using Clipper2Lib;
using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.Stage;

/// <summary>
/// Finds ground with two owners, and land that is not one simple ring. Only what changed since the last look is looked at again.
/// </summary>
sealed class LandValidator
{
    /// <summary>In square units: what rounding leaves along a long border.</summary>
    const float AreaTolerance = 0.05f;

    readonly Dictionary<Zone, Vector2[]> _knownOutlines = [];
    List<Zone> _changed = [];

    static List<Zone> Lands => ServiceController.TryGet<GameplayZonesManager>()?.GetZones() ?? [];

    public void UpdateChangedLands() => _changed = Lands.FindAll(RecordOutlineIfChanged);

    /// <summary>Its pieces have another area than its outline where that crosses itself.</summary>
    public IEnumerable<Zone> FindSelfIntersectingLands() =>
        _changed.FindAll(static land =>
            land.ZonePoints is { Length: > 2 } ring
            && TolvaClipper.ClipAll(ring, [], ClipType.Union) is var pieces
            && (pieces.Count != 1 || Math.Abs(GetArea(pieces[0]) - GetArea(ring)) > AreaTolerance)
        );

    public IEnumerable<(Zone, Zone, float Area)> FindOverlappingLands()
    {
        var lands = Lands;
        foreach (var land in _changed)
        foreach (var other in lands)
            if (
                land != other
                && land.IsIntersecting(other)
                && TolvaClipper.TryGetOverlapSurfaceArea(
                    land.ZonePoints,
                    other.ZonePoints,
                    out var area
                )
                && area > AreaTolerance
            )
                yield return (land, other, area);
    }

    static double GetArea(Vector2[] outline)
    {
        var sum = 0.0;
        for (var i = 0; i < outline.Length; i++)
        {
            var (from, to) = (
                outline[i] - outline[0],
                outline[(i + 1) % outline.Length] - outline[0]
            );
            sum += (double)from.X * to.Y - (double)from.Y * to.X;
        }
        return Math.Abs(sum) / 2;
    }

    bool RecordOutlineIfChanged(Zone land)
    {
        if (_knownOutlines.TryGetValue(land, out var outline) && outline == land.ZonePoints)
            return false;
        _knownOutlines[land] = land.ZonePoints;
        return true;
    }
}
