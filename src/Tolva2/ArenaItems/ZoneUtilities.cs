using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.ArenaItems;

/// <summary>Changes the map of a match for towers, pumps and powers.</summary>
public static class ZoneUtilities
{
    /// <summary>Adds a circle to the land of a character; false where that makes no sense.</summary>
    public static bool CreateCircleZone(
        Player? player,
        SceneObject? centre,
        float radius,
        bool updatePercent,
        bool killPlayersInsideCreatedZone
    )
    {
        if (GetCircle(player, centre, radius, nameof(CreateCircleZone)) is not { } circle)
            return false;
        DrawGivenShape(player!, circle, updatePercent, killPlayersInsideCreatedZone);
        return true;
    }

    /// <summary>Takes a circle from the land of all others.</summary>
    public static bool CutCircleZone(Player? player, SceneObject? centre, float radius)
    {
        if (GetCircle(player, centre, radius, nameof(CutCircleZone)) is not { } circle)
            return false;
        player!.CutZones(circle);
        return true;
    }

    public static void CutZone(Player player, Vector2[] points) => player.CutZones(points);

    /// <summary>Adds a shape to the land of a character. Only the second step tells of the gain.</summary>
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

    static Vector2[]? GetCircle(Player? player, SceneObject? centre, float radius, string caller)
    {
        if (radius > 0 && player.IsAlive() && centre.IsAlive())
            return VectorExtends.GetCirclePoints(centre.Position.XY(), radius);
        Log.Error($"Invalid parameters for {caller}");
        return null;
    }
}
