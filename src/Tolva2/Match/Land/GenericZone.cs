using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>Base class for land that grows when a character closes a loop. Others who are caught in the loop die.</summary>
public abstract class GenericZone<TPlayer> : ZoneBase
    where TPlayer : PlayerBase
{
    /// <summary>Adds the ground that a trail encloses together with the border of the land.</summary>
    public void DrawZone(IReadOnlyList<Vector2> points, TPlayer player)
    {
        if (!CanDrawZone(points, player))
            return;
        var loop = Territory.MakeLoop(ZonePoints, points);
        ProcessDrawnZone(player, Territory.AddLoop(ZonePoints, loop), loop);
    }

    /// <summary>Kills all others who stand in an area or whose trail leads through it.</summary>
    public void CheckPlayersToKillInArea(Vector2[] points, IPlayer killer)
    {
        var bounds = Bounds.Of(points);
        foreach (var player in GetPlayers())
        {
            if (!CanKillPlayer(player))
                continue;
            if (IsInKillArea(player.Position.XY()))
                player.Die(deathReason: DeathReason.zone_cut, killer: killer);
            else if (player.Points.Exists(IsInKillArea))
                player.Die(deathReason: DeathReason.hit_trail, killer: killer);
        }

        bool IsInKillArea(Vector2 point) =>
            bounds.Contains(point) && MeshUtils.IsPointInside(point, points);
    }

    protected virtual bool CanDrawZone(IReadOnlyList<Vector2> points, TPlayer player) =>
        points.Count > 0 && ZonePoints.Length > 0 && player.IsAlive();

    protected abstract void ProcessDrawnZone(
        TPlayer player,
        Vector2[] mergedZonePoints,
        Vector2[] addedZonePoints
    );

    /// <summary>Returns all characters of the match in a new list, because some may die while it is read.</summary>
    protected abstract List<TPlayer> GetPlayers();

    protected abstract bool CanKillPlayer(TPlayer player);
}
