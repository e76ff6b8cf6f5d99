using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.ArenaItems;

/// <summary>Helper methods that add land to a character, or take land from all other characters.</summary>
public static class ZoneUtilities
{
    /// <summary>
    /// Adds a circle to a character's land. Logs an error and returns false if the player or the centre is null or destroyed, or
    /// if the radius is not positive.
    /// </summary>
    public static bool CreateCircleZone(
        Player? player,
        SceneObject? centre,
        float radius,
        bool updatePercent,
        bool killPlayersInsideCreatedZone
    )
    {
        if (
            GetCirclePointsOrNull(player, centre, radius, nameof(CreateCircleZone))
            is not { } circle
        )
            return false;
        DrawGivenShape(player!, circle, updatePercent, killPlayersInsideCreatedZone);
        return true;
    }

    /// <summary>
    /// Takes a circle of land from all characters except the given one. Logs an error and returns false if the player or the
    /// centre is null or destroyed, or if the radius is not positive.
    /// </summary>
    public static bool CutCircleZone(Player? player, SceneObject? centre, float radius)
    {
        if (GetCirclePointsOrNull(player, centre, radius, nameof(CutCircleZone)) is not { } circle)
            return false;
        player!.CutZones(circle);
        return true;
    }

    public static void CutZone(Player player, Vector2[] points) => player.CutZones(points);

    /// <summary>Adds a shape to the land of a character.</summary>
    /// <param name="updatePercent">In spite of its name, whether a text may show how much land was won.</param>
    public static void DrawGivenShape(
        Player player,
        Vector2[] points,
        bool updatePercent,
        bool killPlayersInsideCreatedZone
    )
    {
        player.DrawGivenShape(points, showFlyingText: false, killPlayersInsideCreatedZone);
        player.DrawGivenShape(points, showFlyingText: updatePercent, killPlayersInsideCreatedZone);
    }

    static Vector2[]? GetCirclePointsOrNull(
        Player? player,
        SceneObject? centre,
        float radius,
        string caller
    )
    {
        if (radius > 0 && player.IsAlive() && centre.IsAlive())
            return VectorExtends.GetCirclePoints(centre.Position.XY(), radius);
        Log.Error($"Invalid parameters for {caller}");
        return null;
    }
}
