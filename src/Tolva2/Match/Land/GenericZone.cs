using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>Land that grows by the loops of its characters, and kills the others whom a loop catches.</summary>
public abstract class GenericZone<TPlayer> : ZoneBase
    where TPlayer : class, IPlayer
{
    /// <summary>Adds what the trail encloses between the places where it left the land and came back.</summary>
    public void DrawZone(IReadOnlyList<Vector2> points, TPlayer player)
    {
        if (!CanDrawZone(points, player))
            return;
        var loop = Territory.MakeLoop(ZonePoints, points);
        ProcessDrawnZone(player, Territory.AddLoop(ZonePoints, loop), loop);
    }

    /// <summary>Kills whom the area catches: by the body, or by a point of the trail.</summary>
    public void CheckPlayersToKillInArea(Vector2[] points, IPlayer killer)
    {
        var bounds = Bounds.Of(points);
        foreach (var player in GetPlayers())
            if (
                CanKillPlayer(player)
                && GetDeathReason(player) is var reason and not DeathReason.none
            )
                player.Die(deathReason: reason, killer: killer);

        DeathReason GetDeathReason(TPlayer player) =>
            IsInKillArea(player.Position.XY()) ? DeathReason.zone_cut
            : player.Points.Exists(IsInKillArea) ? DeathReason.hit_trail
            : DeathReason.none;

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

    /// <summary>Everybody in the match, in a list that stays as it is while they die.</summary>
    protected abstract List<TPlayer> GetPlayers();

    protected abstract bool CanKillPlayer(TPlayer player);
}
