using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>
/// Where a character has been since it left its land: the way that becomes land, and the line that one sees. Others touch a
/// collider that stays a little behind the line, so that nobody trips over the piece that is being drawn.
/// </summary>
public sealed class PlayerTrail(PlayerBase owner)
{
    const float FirstPointDistance = 0.1f;

    /// <summary>From point to point, however long a frame lasts: some of them are counted.</summary>
    const float Step = 0.58f;
    const int ColliderLagPoints = 2;
    const float Thickness = 0.5f;

    /// <summary>Half the width of the band that a trail is when it becomes land.</summary>
    public const float BandHalfWidth = 0.5f;

    /// <summary>A fast turn may lead over the newest piece of the own trail; these points of it do no harm.</summary>
    const int HarmlessPoints = 4;

    /// <summary>Whoever is back where the trail begins is as good as home.</summary>
    const int HarmlessPointsAtStart = 6;

    /// <summary>These, before the coast was reached, do no harm there, nor does what came after them.</summary>
    const int HarmlessPointsBeforeCoast = 10;
    const float MercySecondsAfterCoast = 0.5f;

    static readonly Vector2 GridPartSize = new(0.5f);

    readonly List<Vector2> _drawnLine = [];

    /// <summary>For each point of the way, the one half a unit to its right.</summary>
    readonly List<Vector2> _returnPoints = [];

    PlaygroundView _playground = null!;
    Vector2 _lastLinePoint;
    int _linePointsAtCoast;
    float _leftCoastTime = float.NegativeInfinity;

    public ChainCollider Collider { get; } = new() { Radius = Thickness, Enabled = false };

    /// <summary>The way, so closely that it can become land.</summary>
    public List<Vector2> Points { get; } = [];

    /// <summary>What is drawn.</summary>
    public IReadOnlyList<Vector2> DrawnLine => _drawnLine;

    /// <summary>
    /// The coast pushes its owner aside, who then turns back over more of the trail than the player sees coming. For that there
    /// is mercy, also for a moment after it.
    /// </summary>
    public bool IsOwnerAtCoast
    {
        get;
        set
        {
            if (value && !IsCoastGracePeriodActive)
                _linePointsAtCoast = _drawnLine.Count;
            else if (!value)
                _leftCoastTime = Clock.Time;
            field = value;
        }
    }

    bool IsCoastGracePeriodActive =>
        IsOwnerAtCoast || Clock.Time - _leftCoastTime < MercySecondsAfterCoast;

    /// <summary>From now on others can touch it.</summary>
    public void AddColliderTo(SceneObject container, PlaygroundView playground)
    {
        _playground = playground;
        var thing = new SceneObject($"TrailCollider_{owner.ID}", container)
        {
            Tag = MatchTags.Trail,
            Layer = owner.IsLocalPlayer
                ? MatchPhysicsLayers.LocalTrail
                : MatchPhysicsLayers.BotTrail,
        };
        thing.Add(new TrailCollider { Owner = owner });
        thing.Add(Collider);
    }

    /// <summary>Leads the way on to this place.</summary>
    /// <param name="right">Where the right side is for who comes there.</param>
    public void Add(Vector2 position, Vector2 right)
    {
        Points.Add(position);
        _returnPoints.Add(position + right * BandHalfWidth);
    }

    /// <summary>So many points of the way as a surface, one unit wide; empty where that is too short for one.</summary>
    Vector2[] MakeBandOutline(int pointCount) =>
        TrailBand.MakeOutline(
            Points.GetRange(0, pointCount),
            _returnPoints.GetRange(0, pointCount)
        );

    /// <summary>What the first points of the way cover, and what lies between them and the land of their owner.</summary>
    public Vector2[] ToLand(int pointCount, ZoneBase? ownLand)
    {
        var band = MakeBandOutline(pointCount);
        if (
            band.Length == 0
            || ownLand is not { ZonePoints: { Length: > 0 } outline }
            || TolvaClipper.IsOverlapping(band, outline)
        )
            return band;
        // Others took the border from which the trail came.
        return TolvaClipper.Union(
            band,
            ConnectingStrip.MakeToNearestOutline(band, [outline], BandHalfWidth)
        );
    }

    /// <summary>Draws the line on to where the character is now.</summary>
    public void Update(Vector2 position, Vector2 previousPosition)
    {
        if (
            Vector2.Distance(position, _lastLinePoint)
            < (_drawnLine.Count == 0 ? FirstPointDistance : Step)
        )
            return;
        if (_drawnLine.Count == 0)
        {
            _drawnLine.Add(previousPosition);
            _drawnLine.Add(_lastLinePoint = position);
        }
        while (Vector2.Distance(position, _lastLinePoint) >= Step)
            _drawnLine.Add(_lastLinePoint = _lastLinePoint.MoveTowards(position, Step));
        for (var i = Collider.Points.Count; i < _drawnLine.Count - ColliderLagPoints; i++)
            Collider.Add(_drawnLine[i]);
        if (Collider.Points.Count > 1)
            Collider.Enabled = true;
        _playground.UpdateNavigationGrid(GetGridBoundsAround(position));
    }

    /// <summary>Forgets the way; the line stays.</summary>
    public void ClearPoints()
    {
        Points.Clear();
        _returnPoints.Clear();
    }

    /// <summary>The piece of the way beyond the cut is lost.</summary>
    public void TrimPointsAfter(Vector2 cutPosition)
    {
        if (Points.Count < 2)
            return;
        var nearest = Territory.FindNearestPointIndex(Points.AsSpan(), cutPosition);
        Points.RemoveRange(nearest + 1, Points.Count - nearest - 1);
        _returnPoints.RemoveRange(nearest + 1, _returnPoints.Count - nearest - 1);
    }

    public void Clear()
    {
        ClearPoints();
        foreach (var point in Collider.Points)
            _playground.AddPathGridRecalculation(GetGridBoundsAround(point));
        _drawnLine.Clear();
        _linePointsAtCoast = 0;
        Collider.Clear();
        Collider.Enabled = false;
    }

    /// <summary>Whether a body stands on that part of its own trail which kills.</summary>
    public bool KillsOwner(CircleCollider ownerBody)
    {
        var end = _drawnLine.Count - HarmlessPoints;
        if (IsCoastGracePeriodActive)
            end = Math.Min(end, _linePointsAtCoast - HarmlessPointsBeforeCoast);
        var reach = ownerBody.Radius + Thickness;
        for (var i = HarmlessPointsAtStart + 1; i < end; i++)
            if (IsNearSegment(ownerBody.Position.XY(), _drawnLine[i - 1], _drawnLine[i], reach))
                return true;
        return false;
    }

    /// <summary>How far the trail is from there. Who wants to go beyond the coast is held back by it.</summary>
    public float GetDistanceTo(Vector2 position)
    {
        if (_playground.Walls.Contains(position))
            position = _playground.Points[
                Territory.FindNearestPointIndex(_playground.Points, position)
            ];
        return Vector2.Distance(position, Collider.ClosestPoint(position));
    }

    static bool IsNearSegment(
        Vector2 position,
        Vector2 segmentStart,
        Vector2 segmentEnd,
        float maxDistance
    )
    {
        var edge = segmentEnd - segmentStart;
        var share = Math.Clamp(
            Vector2.Dot(position - segmentStart, edge) / Math.Max(edge.LengthSquared(), 1e-6f),
            0,
            1
        );
        return Vector2.DistanceSquared(position, segmentStart + edge * share)
            <= maxDistance * maxDistance;
    }

    static Bounds GetGridBoundsAround(Vector2 position) =>
        new(position - GridPartSize / 2, position + GridPartSize / 2);
}

/// <summary>Says whose trail it is.</summary>
public sealed class TrailCollider : Component
{
    public required PlayerBase Owner { get; init; }

    /// <summary>An inactive trail does not kill its owner.</summary>
    public bool IsActive { get; set; } = true;
}
