using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>How pumps, towers and powers turn ground into land of a character.</summary>
public sealed partial class Player
{
    const float NewLandRadius = 3;

    /// <summary>
    /// Outline of land that was painted around the open trail, away from the rest of the land. Standing on it does not end the
    /// trail.
    /// </summary>
    Vector2[] _paintBelow = [];

    public override void DrawGivenShape(
        Vector2[] shape,
        bool showFlyingText,
        bool killPlayersInsideCreatedZone,
        bool ignoreTrail = false
    )
    {
        if (PlayerZone is not { } zone)
            return;
        if (_inZone || Points.Count <= 1)
            Trail.ClearPoints();
        ShowsLandGain = showFlyingText;
        Trail.Collider.Enabled = false;
        if (!ignoreTrail && Points.Count > 0)
            TurnTrailIntoLand(zone);
        if (shape.Length > 0)
            Paint(zone, shape, killPlayersInsideCreatedZone);
        Trail.Collider.Enabled = Trail.Collider.Points.Count > 1;
    }

    /// <summary>
    /// Removes an area from the land of all other characters. If the own land has grown, pass all of it: it may now enclose land
    /// of others.
    /// </summary>
    public void CutZones(IReadOnlyList<Vector2> area)
    {
        if (PlayerZone is not { } own || area.Count < 3)
            return;
        var bounds = Bounds.Of(area.AsSpan());
        foreach (var zone in _zones.Get().GetZones().ToArray())
            if (zone != own && !zone.IsDestroyed && zone.ZoneCollider.Bounds.Overlaps(bounds))
                zone.TryCutIfIntersectZoneExists(own, area, isCustomZone: true);
    }

    /// <summary>
    /// Turns the open trail into land, without the ground that it encloses. The character then stands on its land.
    /// </summary>
    void TurnTrailIntoLand(Zone zone)
    {
        AddCurrentPositionToTrail();
        zone.AddLand(TrailToLand(Points.Count), clipsToArena: true);
        CutZones(zone.ZonePoints);
        Trail.Clear();
        OnZoneEnter();
    }

    void Paint(Zone zone, Vector2[] shape, bool kills)
    {
        var isReached = TolvaClipper.IsOverlapping(shape, zone.ZonePoints);
        var painted = isReached ? shape : JoinShapeWithTrail(shape);
        if (painted.Length == 0)
            return;
        if (!isReached || _paintBelow.Length > 0)
            _paintBelow = TolvaClipper.Union(_paintBelow, painted);
        zone.AddLand(painted, clipsToArena: true);
        if (kills)
            zone.CheckPlayersToKillInArea(shape, this);
        CutZones(zone.ZonePoints);
    }

    /// <summary>
    /// Returns the shape together with the trail that leads to it, or an empty array if the trail does not reach it.
    /// </summary>
    Vector2[] JoinShapeWithTrail(Vector2[] shape)
    {
        if (_inZone)
            return [];
        AddCurrentPositionToTrail();
        var length = Points.FindLastIndex(point => MeshUtils.IsPointInside(point, shape)) + 1;
        return length < 2 ? [] : TolvaClipper.Union(TrailToLand(length), shape);
    }

    Vector2[] TrailToLand(int pointCount) => Trail.ToLand(pointCount, PlayerZone);

    /// <summary>
    /// Replaces all land of the character with a small circle around the character, without a pump, despite the name. If
    /// TrailCutForgiveness is on, this happens instead of a death on the own trail.
    /// </summary>
    void DrawShapeOnPump()
    {
        if (PlayerZone is not { } zone)
            return;
        zone.GenerateZoneMesh(Circles.MakeOutline(Position2D, NewLandRadius), checkOverflow: false);
        CutZones(zone.ZonePoints);
    }
}
