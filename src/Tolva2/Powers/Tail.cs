using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>Tail of segments that follow the path of a character. They appear one by one, and disappear from the end.</summary>
public sealed class Tail : Component
{
    const float MinPointDistance = 0.1f;
    const float SegmentDistance = 1;
    const int PointsPerSegment = 12;
    const float SecondsPerSegment = 0.05f;

    /// <summary>Places where the owner has been, the newest first.</summary>
    readonly List<Vector2> _ownerPath = [];

    int _visibleCount;
    float _secondsUntilNextSegment;

    public required PlayerBase Owner { get; init; }

    /// <summary>Segments of the tail, starting with the one next to the owner.</summary>
    public required SceneObject[] Segments { get; init; }

    public bool ShouldBeExtended { get; set; }

    protected override void OnCreated()
    {
        foreach (var segment in Segments)
            segment.IsActive = false;
    }

    protected override void OnPhysicsStep()
    {
        RecordOwnerPosition(Owner.Position.XY());
        ShowOrHideNextSegment();
        if (_visibleCount > 0)
            PositionSegments();
    }

    protected override void OnDestroyed()
    {
        foreach (var segment in Segments)
            segment.Destroy();
        AttachEnemyTrainToTail(0);
    }

    void RecordOwnerPosition(Vector2 position)
    {
        if (_ownerPath.Count > 0 && Vector2.Distance(position, _ownerPath[0]) < MinPointDistance)
            return;
        _ownerPath.Insert(0, position);
        if (_ownerPath.Count >= Segments.Length * PointsPerSegment)
            _ownerPath.RemoveAt(_ownerPath.Count - 1);
    }

    void ShowOrHideNextSegment()
    {
        _secondsUntilNextSegment -= Clock.Step;
        if (
            _secondsUntilNextSegment > 0
            || _visibleCount == (ShouldBeExtended ? Segments.Length : 0)
        )
            return;
        _secondsUntilNextSegment = SecondsPerSegment;
        if (ShouldBeExtended)
            Segments[_visibleCount++].IsActive = true;
        else
            Segments[--_visibleCount].IsActive = false;
        AttachEnemyTrainToTail(_visibleCount);
    }

    /// <summary>
    /// Lets the killed opponents behind the owner follow the last visible segment, or the owner if there is none.
    /// </summary>
    void AttachEnemyTrainToTail(int visibleSegmentCount)
    {
        if (Owner.IsAlive() && Owner.Train is { } train)
            train.InitialWagonTarget =
                visibleSegmentCount > 0 ? Segments[visibleSegmentCount - 1] : Owner.Object;
    }

    void PositionSegments()
    {
        var placed = 0;
        var sum = 0f;
        for (var i = 1; i < _ownerPath.Count && placed < Segments.Length; i++)
        {
            sum += Vector2.Distance(_ownerPath[i - 1], _ownerPath[i]);
            if (sum < SegmentDistance)
                continue;
            SetSegmentPosition(placed++, _ownerPath[i]);
            sum = 0;
        }
        var back = -Owner.Object.Up.XY() * SegmentDistance;
        for (; placed < Segments.Length; placed++)
            SetSegmentPosition(
                placed,
                placed < 2
                    ? Owner.Position.XY() + back * (placed + 1)
                    : 2 * Segments[placed - 1].Position.XY() - Segments[placed - 2].Position.XY()
            );
    }

    void SetSegmentPosition(int segmentIndex, Vector2 position) =>
        Segments[segmentIndex].Position = position.WithZ(0);
}
