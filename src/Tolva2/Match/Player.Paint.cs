using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>How pumps and powers paint land for it, and take land from others in its name.</summary>
public sealed partial class Player
{
    const float NewLandRadius = 3;

    /// <summary>What was painted below it while its trail was open: standing there is no homecoming.</summary>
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
        _showsLandGain = showFlyingText;
        Trail.Collider.Enabled = false;
        if (!ignoreTrail && Points.Count > 0)
            TurnTrailIntoLand(zone);
        if (shape.Length > 0)
            Paint(zone, shape, killPlayersInsideCreatedZone);
        Trail.Collider.Enabled = Trail.Collider.Points.Count > 1;
    }

    /// <summary>
    /// Takes an area from all others that have land there; it becomes nobody's, unless it is painted too. After the own land has
    /// grown the area is all of it, since it may have closed around somebody.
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

    /// <summary>The open trail becomes land, which brings its owner home.</summary>
    void TurnTrailIntoLand(Zone zone)
    {
        AddCurrentPositionToTrail();
        zone.AddLand(TrailToLand(Points.Count), checkOverflow: true);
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
        zone.AddLand(painted, checkOverflow: true);
        if (kills)
            zone.CheckPlayersToKillInArea(shape, this);
        CutZones(zone.ZonePoints);
    }

    /// <summary>The shape with the way to it, as far as the open trail leads there; empty where it does not.</summary>
    Vector2[] JoinShapeWithTrail(Vector2[] shape)
    {
        if (_inZone)
            return [];
        AddCurrentPositionToTrail();
        var length = Points.FindLastIndex(point => MeshUtils.IsPointInside(point, shape)) + 1;
        return length < 2 ? [] : TolvaClipper.Union(TrailToLand(length), shape);
    }

    Vector2[] TrailToLand(int pointCount) => Trail.ToLand(pointCount, PlayerZone);

    /// <summary>Starts anew with a small circle of land around it.</summary>
    void DrawShapeOnPump()
    {
        if (PlayerZone is not { } zone)
            return;
        zone.GenerateZoneMesh(Circles.MakeOutline(Position2D, NewLandRadius), checkOverflow: false);
        CutZones(zone.ZonePoints);
    }
}
