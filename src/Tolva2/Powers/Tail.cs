using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>Segments that follow the way of a character, a unit apart. They come one by one behind it, and go from the end.</summary>
public sealed class Tail : Component
{
    const float LeastStep = 0.1f;
    const float Gap = 1;
    const int PointsPerSegment = 12;
    const float SecondsPerSegment = 0.05f;

    /// <summary>The newest first.</summary>
    readonly List<Vector2> _way = [];

    int _shown;
    float _untilNext;

    public required PlayerBase Owner { get; init; }

    /// <summary>From the head on.</summary>
    public required SceneObject[] Segments { get; init; }

    public bool IsOut { get; set; }

    protected override void OnCreated()
    {
        foreach (var segment in Segments)
            segment.IsActive = false;
    }

    protected override void OnPhysicsStep()
    {
        Remember(Owner.Position.XY());
        Grow();
        if (_shown > 0)
            Place();
    }

    protected override void OnDestroyed()
    {
        foreach (var segment in Segments)
            segment.Destroy();
        LeadTrain(0);
    }

    void Remember(Vector2 place)
    {
        if (_way.Count > 0 && Vector2.Distance(place, _way[0]) < LeastStep)
            return;
        _way.Insert(0, place);
        if (_way.Count >= Segments.Length * PointsPerSegment)
            _way.RemoveAt(_way.Count - 1);
    }

    void Grow()
    {
        _untilNext -= Clock.Step;
        if (_untilNext > 0 || _shown == (IsOut ? Segments.Length : 0))
            return;
        _untilNext = SecondsPerSegment;
        if (IsOut)
            Segments[_shown++].IsActive = true;
        else
            Segments[--_shown].IsActive = false;
        LeadTrain(_shown);
    }

    /// <summary>Victims hang behind the last segment.</summary>
    void LeadTrain(int segments)
    {
        if (Owner.IsAlive() && Owner.Train is { } train)
            train.InitialWagonTarget = segments > 0 ? Segments[segments - 1] : Owner.Object;
    }

    void Place()
    {
        var placed = 0;
        var sum = 0f;
        for (var i = 1; i < _way.Count && placed < Segments.Length; i++)
        {
            sum += Vector2.Distance(_way[i - 1], _way[i]);
            if (sum < Gap)
                continue;
            Put(placed++, _way[i]);
            sum = 0;
        }
        var back = -Owner.Object.Up.XY() * Gap;
        for (; placed < Segments.Length; placed++)
            Put(
                placed,
                placed < 2
                    ? Owner.Position.XY() + back * (placed + 1)
                    : 2 * Segments[placed - 1].Position.XY() - Segments[placed - 2].Position.XY()
            );
    }

    void Put(int segment, Vector2 place) => Segments[segment].Position = place.WithZ(0);
}
