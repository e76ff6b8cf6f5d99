using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>
/// Where a character has been since it left its land: the way that becomes land, and the line that one sees. Others touch a
/// collider that stays a little behind the line, so that nobody trips over the piece that is being drawn.
/// </summary>
public sealed class PlayerTrail(PlayerBase owner)
{
    const float FirstStep = 0.1f;

    /// <summary>From point to point, however long a frame lasts: some of them are counted.</summary>
    const float Step = 0.58f;
    const int PointsBehind = 2;
    const float Thickness = 0.5f;

    /// <summary>Half the width of the band that a trail is when it becomes land.</summary>
    public const float Side = 0.5f;

    /// <summary>A fast turn may lead over the newest piece of the own trail; these points of it do no harm.</summary>
    const int HarmlessPoints = 4;

    /// <summary>Whoever is back where the trail begins is as good as home.</summary>
    const int HarmlessPointsAtDoor = 6;

    /// <summary>These, before the coast was reached, do no harm there, nor does what came after them.</summary>
    const int HarmlessPointsBeforeCoast = 10;
    const float MercySecondsAfterCoast = 0.5f;

    static readonly Vector2 GridPart = new(0.5f);

    readonly List<Vector2> _line = [];

    /// <summary>For each point of the way, the one half a unit to its right.</summary>
    readonly List<Vector2> _returnPoints = [];

    PlaygroundView _playground = null!;
    Vector2 _last;
    int _lengthAtCoast;
    float _leftCoastAt = float.NegativeInfinity;

    public ChainCollider Collider { get; } = new() { Radius = Thickness, Enabled = false };

    /// <summary>The way, so closely that it can become land.</summary>
    public List<Vector2> Points { get; } = [];

    /// <summary>What is drawn.</summary>
    public IReadOnlyList<Vector2> Line => _line;

    /// <summary>
    /// The coast pushes its owner aside, who then turns back over more of the trail than the player sees coming. For that there
    /// is mercy, also for a moment after it.
    /// </summary>
    public bool IsAtCoast
    {
        get;
        set
        {
            if (value && !HasMercy)
                _lengthAtCoast = _line.Count;
            else if (!value)
                _leftCoastAt = Clock.Time;
            field = value;
        }
    }

    bool HasMercy => IsAtCoast || Clock.Time - _leftCoastAt < MercySecondsAfterCoast;

    /// <summary>From now on others can touch it.</summary>
    public void PutInto(SceneObject container, PlaygroundView playground)
    {
        _playground = playground;
        var thing = new SceneObject($"TrailCollider_{owner.ID}", container)
        {
            Tag = MatchTags.Trail,
            Layer = owner.IsLocalPlayer ? MatchLayers.LocalTrail : MatchLayers.BotTrail,
        };
        thing.Add(new TrailCollider { Owner = owner });
        thing.Add(Collider);
    }

    /// <summary>Leads the way on to this place.</summary>
    /// <param name="right">Where the right side is for who comes there.</param>
    public void Add(Vector2 place, Vector2 right)
    {
        Points.Add(place);
        _returnPoints.Add(place + right * Side);
    }

    /// <summary>So many points of the way as a surface, one unit wide; empty where that is too short for one.</summary>
    Vector2[] GetBand(int length) =>
        TrailBand.Of(Points.GetRange(0, length), _returnPoints.GetRange(0, length));

    /// <summary>What the first points of the way cover, and what lies between them and the land of their owner.</summary>
    public Vector2[] AsLand(int length, ZoneBase? land)
    {
        var band = GetBand(length);
        if (
            band.Length == 0
            || land is not { ZonePoints: { Length: > 0 } outline }
            || TolvaClipper.IsOverlapping(band, outline)
        )
            return band;
        // Others took the border from which the trail came.
        return TolvaClipper.Union(band, ConnectingStrip.MakeToNearest(band, [outline], Side));
    }

    /// <summary>Draws the line on to where the character is now.</summary>
    public void Update(Vector2 position, Vector2 before)
    {
        if (Vector2.Distance(position, _last) < (_line.Count == 0 ? FirstStep : Step))
            return;
        if (_line.Count == 0)
        {
            _line.Add(before);
            _line.Add(_last = position);
        }
        while (Vector2.Distance(position, _last) >= Step)
            _line.Add(_last = _last.MoveTowards(position, Step));
        for (var i = Collider.Points.Count; i < _line.Count - PointsBehind; i++)
            Collider.Add(_line[i]);
        if (Collider.Points.Count > 1)
            Collider.Enabled = true;
        _playground.UpdateGrid(PartAround(position));
    }

    /// <summary>Forgets the way; the line stays.</summary>
    public void ForgetWay()
    {
        Points.Clear();
        _returnPoints.Clear();
    }

    /// <summary>The piece of the way beyond the cut is lost.</summary>
    public void KeepUpTo(Vector2 cut)
    {
        if (Points.Count < 2)
            return;
        var nearest = Territory.FindNearestIndex(Points.AsSpan(), cut);
        Points.RemoveRange(nearest + 1, Points.Count - nearest - 1);
        _returnPoints.RemoveRange(nearest + 1, _returnPoints.Count - nearest - 1);
    }

    public void Clear()
    {
        ForgetWay();
        foreach (var point in Collider.Points)
            _playground.AddPathGridRecalculation(PartAround(point));
        _line.Clear();
        _lengthAtCoast = 0;
        Collider.Clear();
        Collider.Enabled = false;
    }

    /// <summary>Whether a body stands on that part of its own trail which kills.</summary>
    public bool IsDeadlyFor(CircleCollider body)
    {
        var end = _line.Count - HarmlessPoints;
        if (HasMercy)
            end = Math.Min(end, _lengthAtCoast - HarmlessPointsBeforeCoast);
        var reach = body.Radius + Thickness;
        for (var i = HarmlessPointsAtDoor + 1; i < end; i++)
            if (IsNear(body.Position.XY(), _line[i - 1], _line[i], reach))
                return true;
        return false;
    }

    /// <summary>How far the trail is from there. Who wants to go beyond the coast is held back by it.</summary>
    public float RoomAt(Vector2 place)
    {
        if (_playground.Walls.Contains(place))
            place = _playground.Points[Territory.FindNearestIndex(_playground.Points, place)];
        return Vector2.Distance(place, Collider.ClosestPoint(place));
    }

    static bool IsNear(Vector2 place, Vector2 from, Vector2 to, float reach)
    {
        var edge = to - from;
        var share = Math.Clamp(
            Vector2.Dot(place - from, edge) / Math.Max(edge.LengthSquared(), 1e-6f),
            0,
            1
        );
        return Vector2.DistanceSquared(place, from + edge * share) <= reach * reach;
    }

    static Bounds PartAround(Vector2 position) =>
        new(position - GridPart / 2, position + GridPart / 2);
}

/// <summary>Says whose trail it is.</summary>
public sealed class TrailCollider : Component
{
    public required PlayerBase Owner { get; init; }

    /// <summary>An inactive trail does not kill its owner.</summary>
    public bool IsActive { get; set; } = true;
}
