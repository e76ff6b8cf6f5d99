using Clipper2Lib;
using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>
/// Checks what the shielded areas in the arena protect. They do not protect against characters that are inside the same area.
/// </summary>
public static class ShieldedAreaHelpers
{
    /// <summary>
    /// Returns the part of an area that the shields of other characters do not protect. <paramref name="center"/> and
    /// <paramref name="radius"/> describe a circle around the area.
    /// </summary>
    public static Vector2[] CutShieldedAreasFromArea(
        Vector2 center,
        float radius,
        Vector2[] areaToCut,
        int ownerId
    )
    {
        List<IReadOnlyList<Vector2>> shielded = [];
        foreach (var area in ServiceController.Get<PowerOwnersRegistry>().ShieldedAreas)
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

    /// <summary>Whether a thrown object has flown into a shielded area. It can leave an area in which it was thrown.</summary>
    public static bool EntersShieldedArea(Vector2 throwStart, Vector2 position)
    {
        foreach (var area in ServiceController.Get<PowerOwnersRegistry>().ShieldedAreas)
            if (area.IsPointInside(position) && !area.IsPointInside(throwStart))
                return true;
        return false;
    }

    /// <summary>Whether a shielded area saves a character that is touched at this position.</summary>
    public static bool IsPositionProtectedFrom(Vector2 position, IPlayer killer)
    {
        foreach (var area in ServiceController.Get<PowerOwnersRegistry>().ShieldedAreas)
            if (
                area.Owner.ID != killer.ID
                && area.IsPointInside(position)
                && !area.IsPointInside(killer.Position.XY())
            )
                return true;
        return false;
    }
}
