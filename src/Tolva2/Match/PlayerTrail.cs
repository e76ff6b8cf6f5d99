namespace Tolva2.Match;

/// <summary>
/// The line behind a character that is out of its land. Others touch a collider that stays a little behind the line, so that
/// nobody trips over the piece that is being drawn.
/// </summary>
public sealed class PlayerTrail
{
    const float FirstStep = 0.01f;
    const float Step = 0.25f;
    const int PointsBehind = 2;
    const float Thickness = 0.5f;

    /// <summary>A fast turn may lead over the newest piece of the own trail; these points of it do no harm.</summary>
    const int HarmlessPoints = 4;

    /// <summary>The coast pushes a character aside, and it turns back over more of its trail than its player sees coming.</summary>
    const int HarmlessPointsAtCoast = 10;

    static readonly Vector2 GridPart = new(0.5f);

    readonly List<Vector2> _line = [];
    readonly PlaygroundView _playground;
    readonly ZoneManager _zones;
    Vector2 _last;

    public PlayerTrail(
        Player owner,
        SceneObject container,
        PlaygroundView playground,
        ZoneManager zones
    )
    {
        _playground = playground;
        _zones = zones;
        var thing = new SceneObject($"TrailCollider_{owner.OwnerID}", container)
        {
            Tag = "TrailCollider",
            Layer = owner.IsLocalPlayer ? MatchLayers.LocalTrail : MatchLayers.BotTrail,
        };
        thing.Add(new TrailCollider { OwnerID = owner.OwnerID });
        Collider = thing.Add(new ChainCollider { Radius = Thickness });
        Clear();
    }

    public ChainCollider Collider { get; }

    /// <summary>What is drawn.</summary>
    public IReadOnlyList<Vector2> Line => _line;

    /// <summary>Grows with each change of the line.</summary>
    public int Version { get; private set; }

    /// <summary>Draws the line on to where the character is now.</summary>
    public void Update(Vector2 position, Vector2 before)
    {
        if (Vector2.DistanceSquared(position, _last) < (_line.Count == 0 ? FirstStep : Step))
            return;
        if (_line.Count == 0)
            _line.Add(before);
        _line.Add(position);
        _last = position;
        Version++;
        for (var i = Collider.Points.Count; i < _line.Count - PointsBehind; i++)
            Collider.Add(_line[i]);
        if (Collider.Points.Count > 1)
            Collider.Enabled = true;
        _playground.UpdateGrid(PartAround(position));
    }

    public void Clear()
    {
        foreach (var point in Collider.Points)
            _zones.AddPathGridRecalculation(PartAround(point));
        _line.Clear();
        Version++;
        Collider.Clear();
        Collider.Enabled = false;
    }

    /// <summary>Whether a body stands on that part of its own trail which kills.</summary>
    public bool IsDeadlyFor(CircleCollider body, bool isAtCoast)
    {
        var harmless = isAtCoast ? HarmlessPointsAtCoast : HarmlessPoints;
        var reach = body.Radius + Thickness;
        for (var i = 1; i < _line.Count - harmless; i++)
            if (IsNear(body.Position.XY(), _line[i - 1], _line[i], reach))
                return true;
        return false;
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
    public int OwnerID { get; init; }

    /// <summary>An inactive trail does not kill its owner.</summary>
    public bool IsActive { get; set; } = true;
}
