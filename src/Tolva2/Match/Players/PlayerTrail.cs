using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>
/// Trail of a character outside its land: positions that can become land, a line that the player sees, and a collider. The
/// collider ends a little behind the character, so that nobody touches the newest piece.
/// </summary>
public sealed class PlayerTrail(PlayerBase owner)
{
    const float FirstPointDistance = 0.1f;

    /// <summary>
    /// Distance between two points of the drawn line, in world units. It must not depend on the frame rate, because the constants
    /// below count points.
    /// </summary>
    const float Step = 0.58f;
    const int ColliderLagPoints = 2;
    const float Thickness = 0.5f;

    /// <summary>Half the width of the land that a trail becomes, in world units.</summary>
    public const float BandHalfWidth = 0.5f;

    /// <summary>Number of the newest points of the own trail that cannot kill, because a fast turn may cross them.</summary>
    const int HarmlessPoints = 4;

    /// <summary>
    /// Number of points at the start of the own trail that cannot kill, because the owner is almost back on their land there.
    /// </summary>
    const int HarmlessPointsAtStart = 6;

    /// <summary>
    /// Number of points before the coast that cannot kill while their owner is at the coast. All newer points cannot kill either.
    /// </summary>
    const int HarmlessPointsBeforeCoast = 10;
    const float MercySecondsAfterCoast = 0.5f;

    static readonly Vector2 GridPartSize = new(0.5f);

    readonly CachedService<PlaygroundView> _playground = new();
    readonly List<Vector2> _drawnLine = [];

    /// <summary>For each of the <see cref="Points"/>, the position half a unit to the right of it.</summary>
    readonly List<Vector2> _returnPoints = [];

    Vector2 _lastLinePoint;
    int _linePointsAtCoast;
    float _leftCoastTime = float.NegativeInfinity;

    public ChainCollider Collider { get; } = new() { Radius = Thickness, Enabled = false };

    /// <summary>Positions of the character since it left its land. They can become land.</summary>
    public List<Vector2> Points { get; } = [];

    /// <summary>Points of the line that the player sees, at equal distances.</summary>
    public IReadOnlyList<Vector2> DrawnLine => _drawnLine;

    /// <summary>
    /// Whether the owner touches the coast. The coast pushes characters aside, so that they may turn back over their own trail.
    /// That does not kill them there, or up to half a second later.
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

    /// <summary>Adds the collider to the arena. Must be called before the trail is used.</summary>
    public void AddColliderTo(SceneObject container)
    {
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

    /// <summary>Adds a position to the trail.</summary>
    /// <param name="right">Unit vector that points to the right of the running direction.</param>
    public void Add(Vector2 position, Vector2 right)
    {
        Points.Add(position);
        _returnPoints.Add(position + right * BandHalfWidth);
    }

    /// <summary>
    /// Returns the outline of the trail's first points as a band, one unit wide. Empty for fewer than two points.
    /// </summary>
    Vector2[] MakeBandOutline(int pointCount) =>
        TrailBand.MakeOutline(
            Points.GetRange(0, pointCount),
            _returnPoints.GetRange(0, pointCount)
        );

    /// <summary>
    /// Returns the land that the first points of the trail become. If it does not touch <paramref name="ownLand"/>, a strip
    /// connects them.
    /// </summary>
    public Vector2[] ToLand(int pointCount, ZoneBase? ownLand)
    {
        var band = MakeBandOutline(pointCount);
        if (
            band.Length == 0
            || ownLand is not { ZonePoints: { Length: > 0 } outline }
            || TolvaClipper.IsOverlapping(band, outline)
        )
            return band;
        // Others have taken the land where the trail began, so a strip connects the trail with the rest.
        return TolvaClipper.Union(
            band,
            ConnectingStrip.MakeStripToNearestOutline(band, [outline], BandHalfWidth)
        );
    }

    /// <summary>Extends the line and the collider to the character's position. Call this method in every frame.</summary>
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
        _playground.Get().UpdateNavigationGrid(GetGridBoundsAround(position));
    }

    /// <summary>Removes the positions that could become land. The drawn line stays.</summary>
    public void ClearPoints()
    {
        Points.Clear();
        _returnPoints.Clear();
    }

    /// <summary>Removes all positions after the place where the trail was cut.</summary>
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
            _playground.Get().AddPathGridRecalculation(GetGridBoundsAround(point));
        _drawnLine.Clear();
        _linePointsAtCoast = 0;
        Collider.Clear();
        Collider.Enabled = false;
    }

    /// <summary>Whether the owner's body touches a part of its own trail that kills it.</summary>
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

    /// <summary>
    /// Returns the distance from a position to the trail. For a position beyond the coast, the nearest point on the coast counts,
    /// because nobody can run farther.
    /// </summary>
    public float GetDistanceTo(Vector2 position)
    {
        var arena = _playground.Get();
        if (arena.Walls.Contains(position))
            position = arena.Points[Territory.FindNearestPointIndex(arena.Points, position)];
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
        var fraction = Math.Clamp(
            Vector2.Dot(position - segmentStart, edge) / Math.Max(edge.LengthSquared(), 1e-6f),
            0,
            1
        );
        return Vector2.DistanceSquared(position, segmentStart + edge * fraction)
            <= maxDistance * maxDistance;
    }

    static Bounds GetGridBoundsAround(Vector2 position) =>
        new(position - GridPartSize / 2, position + GridPartSize / 2);
}

/// <summary>Tells to whom the collider of a trail belongs.</summary>
public sealed class TrailCollider : Component
{
    public required PlayerBase Owner { get; init; }

    /// <summary>Whether touching the trail can kill its owner.</summary>
    public bool IsActive { get; set; } = true;
}
