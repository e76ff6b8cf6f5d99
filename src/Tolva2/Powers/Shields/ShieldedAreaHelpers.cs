using Clipper2Lib;
using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>From what shielded areas protect land and characters. Whoever acts inside of one is not held back by it.</summary>
public static class ShieldedAreaHelpers
{
    /// <summary>What is left to paint or to cut of a shape that reaches so far around its centre.</summary>
    public static Vector2[] CutShieldedAreasFromArea(
        Vector2 center,
        float radius,
        Vector2[] areaToCut,
        int ownerId
    )
    {
        List<IReadOnlyList<Vector2>> shielded = [];
        foreach (var area in ServiceController.TryGet<MatchPowersRegistry>()?.ShieldedAreas ?? [])
            if (
                area.Owner.ID != ownerId
                && area.OverlapsCircle(center, radius)
                && !area.IsPointInside(center)
            )
                shielded.Add(area.Outline);
        return shielded.Count == 0
            ? areaToCut
            : TolvaClipper.Clip([areaToCut], [.. shielded], ClipType.Difference);
    }

    /// <summary>What is thrown does not come into a shield. From inside it flies out.</summary>
    public static bool EntersShieldedArea(Vector2 throwStart, Vector2 position)
    {
        foreach (var area in ServiceController.TryGet<MatchPowersRegistry>()?.ShieldedAreas ?? [])
            if (area.IsPointInside(position) && !area.IsPointInside(throwStart))
                return true;
        return false;
    }

    /// <param name="position">Where somebody is touched.</param>
    public static bool IsPositionProtectedFrom(Vector2 position, IPlayer killer)
    {
        foreach (var area in ServiceController.TryGet<MatchPowersRegistry>()?.ShieldedAreas ?? [])
            if (
                area.Owner.ID != killer.ID
                && area.IsPointInside(position)
                && !area.IsPointInside(killer.Position.XY())
            )
                return true;
        return false;
    }
}
