using Clipper2Lib;
using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.Stage;

/// <summary>
/// Finds lands that overlap, and outlines that cross themselves. Checks only lands that have changed between the last two calls
/// of <see cref="UpdateChangedLands"/>.
/// </summary>
sealed class LandValidator
{
    /// <summary>Area that rounding can add along a long border, in square world units.</summary>
    const float AreaTolerance = 0.05f;

    readonly Dictionary<Zone, Vector2[]> _knownOutlines = [];
    List<Zone> _changed = [];

    static List<Zone> Lands => ServiceController.TryGet<GameplayZonesManager>()?.GetZones() ?? [];

    public void UpdateChangedLands() => _changed = Lands.FindAll(RecordOutlineIfChanged);

    /// <summary>Finds outlines that cross themselves: clipping splits their land into pieces, or changes its area.</summary>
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
