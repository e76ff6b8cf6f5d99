namespace Tolva2.Skins;

/// <summary>Forms what others paint: solid parts become bodies, and what is painted on them is bent to their surface.</summary>
sealed class ClayPen(ClayMesh clay, SkinForm form, ClayCube cube, Colour body, Colour colour)
    : SkinPen(body, colour)
{
    /// <summary>More than the corners of two coats differ where the cube is round.</summary>
    const float CoatHeight = 0.09f;
    const float FirstCoat = 0.45f;

    /// <summary>Things with holes are cut into strips, which have none.</summary>
    const float StripWidth = 9;

    /// <summary>What comes so near to both edges of a round thing goes around it.</summary>
    const float EdgeRoom = 1.5f;
    const float WidthOfBelt = 62;

    /// <summary>Thinner lines on something are painted there.</summary>
    const float WidthOfTrunk = 12;

    /// <summary>What lies on the face hangs straight down where the cube ends.</summary>
    static readonly Vector2 Face = ClayCube.HalfSize.XY() * 0.72f;

    const float PeakWidth = 0.84f;
    const float PeakReach = 17;

    /// <summary>Before the middle of the cube, and behind it.</summary>
    const float DepthOfLegs = 13;

    /// <summary>How thick it is at which share of its length.</summary>
    static readonly (float Height, float Radius)[] Quill =
    [
        (-0.3f, 9.6f),
        (0, 7.6f),
        (0.3f, 5.5f),
        (0.6f, 3.4f),
        (0.85f, 1.6f),
        (0.97f, 0.8f),
        (1, 0.02f),
    ];

    /// <summary>The same for half the width of a stripe around something.</summary>
    static readonly (float Place, float Radius)[] Stripe =
    [
        (-1, 0.7f),
        (-0.95f, 0.97f),
        (-0.6f, 1),
        (0, 1),
        (0.6f, 1),
        (0.95f, 0.97f),
        (1, 0.7f),
    ];

    /// <summary>How far the rows of quills lean back, and how many are in each.</summary>
    static readonly (float Degrees, int Count)[] RowsOfQuills =
    [
        (0, 15),
        (28, 13),
        (54, 9),
        (78, 4),
    ];

    readonly List<ClaySolid> _solids = form.IsOnFace ? [cube] : [];
    Shape? _inside;

    /// <summary>How far above the ground the next coat of paint lies.</summary>
    float NextCoat => FirstCoat + CoatHeight * clay.Coats;

    public override Shape Skirt { get; } = Shape.Box(10, 67, 80, 40);

    public override void Fill(Shape shape, Colour? with = null)
    {
        if (_solids.Count == 0)
        {
            Solid(shape, with);
            return;
        }
        var pieces = Cut(form.IsOnFace ? shape.Within(ClayCube.Outline) : shape);
        if (pieces.Count == 0)
            return;
        var lift = NextCoat;
        clay.Coats++;
        clay.AddSheet(pieces, place => FrontAt(place, _solids.Count), with ?? Colour, lift);
        if (FindWrapped(pieces) is { } below)
            clay.AddSheet(pieces, below.BackAt, with ?? Colour, lift, isBehind: true);
    }

    public override void Line(Shape path, Colour with, float width)
    {
        var ways = path.ToPoints();
        var points = ways.SelectMany(way => way).ToArray();
        var isPaint = width < WidthOfTrunk && points.Count(IsCovered) * 2 >= points.Length;
        if (_inside is not null || isPaint)
        {
            Fill(path.Stroked(width), with);
            return;
        }
        foreach (var way in ways)
            AddTube(way, with, width / 2);
    }

    protected override void Whisker(Shape path, Colour with, float width)
    {
        foreach (var way in path.ToPoints())
            AddTube(way, with, width / 2);
    }

    /// <summary>What is round casts its own shade.</summary>
    protected override void Shade(Shape path, Colour with, float width) { }

    public override void Hoop(Vector2 from, Vector2 to, Colour with, float width)
    {
        var across = to - from;
        var along = new Vector2(-across.Y, across.X).NormalizedOrZero() * width / 2;
        var radius = (across.Length() + width) / 2;
        clay.AddRound([.. Stripe.Select(At)], with);

        (Vector3, float) At((float Place, float Radius) at) =>
            (GroundAt((from + to) / 2 + along * at.Place, _solids.Count), radius * at.Radius);
    }

    public override void Burr(Vector2 middle, float radius, float length)
    {
        Solid(Shape.Circle(middle.X, middle.Y, radius));
        var size = new Vector3(radius, radius, form.Thickness);
        foreach (var (lean, count) in RowsOfQuills)
        foreach (var degrees in QuillsAround(count))
        {
            var (flat, back) = (Maths.Direction(degrees - 90), Maths.Direction(lean));
            var way = new Vector3(flat * back.X, back.Y);
            var foot = new Vector3(middle, form.Depth) + way * size;
            clay.AddRound(
                [.. Quill.Select(at => (foot + way * at.Height * length, at.Radius))],
                Colour
            );
        }
    }

    public override void Solid(Shape shape, Colour? with = null, float thickness = Thickness)
    {
        var outlines = Within(shape).ToPoints();
        if (outlines.Count == 0)
            return;
        var isWide = WidthOf(outlines) >= WidthOfBelt;
        var liesOnOther = !form.IsOnFace && outlines[0].All(IsCovered);
        if (form.IsRound && !liesOnOther && (isWide || !form.IsOnFace))
        {
            var ring = new ClayRound(outlines, form);
            ring.AddTo(clay, with ?? Colour);
            _solids.Add(ring);
            return;
        }
        if (form.IsBall && !liesOnOther)
        {
            var ball = new ClayBall(outlines[0], form);
            ball.AddTo(clay, with ?? Colour);
            _solids.Add(ball);
            return;
        }
        var below = _solids.Count;
        if (IsLeg(outlines[0]))
        {
            Add(place => new(place, DepthOfLegs));
            Add(place => new(place, -DepthOfLegs));
        }
        else
            Add(place => liesOnOther ? FrontAt(place, below) : GroundAt(place, below));

        void Add(Func<Vector2, Vector3> ground)
        {
            var height = form.Thickness * thickness / Thickness;
            // No paint shows through its edge.
            var lift = form.IsOnFace && clay.Coats > 0 ? Math.Min(NextCoat, height / 2) : 0;
            var cushion = new ClayCushion(outlines, ground, height, lift);
            cushion.AddTo(clay, Cut(shape), with ?? Colour);
            _solids.Add(cushion);
        }
    }

    public override void Bump(Shape shape, Colour? with = null) => Solid(shape, with);

    /// <summary>Stands out to the front, and does not reach the back.</summary>
    public override void Peak(Shape shape, Colour? with = null, float thickness = Thickness)
    {
        var outlines = shape.ToPoints();
        foreach (var outline in outlines)
        foreach (ref var point in outline.AsSpan())
            point.X = 50 + (point.X - 50) * PeakWidth;
        var peak = new ClayRound(outlines, form with { Depth = form.Depth - PeakReach });
        peak.AddTo(clay, with ?? Colour);
        _solids.Add(peak);
    }

    public override void Inside(Shape shape, Action draw)
    {
        var outer = _inside;
        _inside = Within(shape);
        draw();
        _inside = outer;
    }

    Shape Within(Shape shape) => _inside is null ? shape : shape.Within(_inside);

    /// <summary>Pieces without holes.</summary>
    List<Vector2[]> Cut(Shape shape)
    {
        var whole = Within(shape);
        var outlines = whole.ToPoints();
        if (outlines.Count <= 1)
            return outlines;
        var (left, right) = (outlines.Min(LeftOf), outlines.Max(RightOf));
        outlines.Clear();
        for (var x = left; x < right; x += StripWidth)
            outlines.AddRange(whole.Within(Shape.Box(x, -200, StripWidth, 500)).ToPoints());
        return outlines;
    }

    /// <summary>On what a thing stands that comes after so many others.</summary>
    Vector3 GroundAt(Vector2 place, int below)
    {
        if (form.IsOnFace)
        {
            var middle = ClayCube.Middle.XY();
            return new(place, FrontAt(Vector2.Clamp(place, middle - Face, middle + Face), below).Z);
        }
        var aside = Math.Max(0, MathF.Abs(place.X - 50) - 18);
        return new(place, form.Depth + aside * form.Sweep);
    }

    bool IsCovered(Vector2 place) => _solids.Exists(solid => solid.Covers(place));

    /// <summary>The front of the first things; beside all of them, that of the nearest one.</summary>
    Vector3 FrontAt(Vector2 place, int count)
    {
        Vector3? nearest = null;
        for (var i = 0; i < count; i++)
            if (_solids[i].Covers(place))
            {
                var front = _solids[i].FrontAt(place);
                if (nearest is null || front.Z < nearest.Value.Z)
                    nearest = front;
            }
        return nearest
            ?? _solids.Take(count).MaxBy(solid => solid.DepthInside(place))!.FrontAt(place);
    }

    /// <summary>What is cut off by the edge of the thing below goes on behind it.</summary>
    ClaySolid? FindWrapped(List<Vector2[]> pieces)
    {
        var points = pieces.SelectMany(piece => piece).ToArray();
        var middle = points.Aggregate((a, b) => a + b) / points.Length;
        var below = _solids.FindLast(solid => solid.Covers(middle));
        if (form.IsAllAround)
            return below ?? _solids[^1];
        if (below is ClayCushion cushion)
            return !form.IsOnFace && points.Count(cushion.IsAtEdge) * 2 > points.Length
                ? below
                : null;
        return
            below is not null
            && !below.Covers(middle.WithX(LeftMost()))
            && !below.Covers(middle.WithX(RightMost()))
            ? below
            : null;

        float LeftMost() => pieces.Min(LeftOf) - EdgeRoom;

        float RightMost() => pieces.Max(RightOf) + EdgeRoom;
    }

    void AddTube(Vector2[] way, Colour with, float radius)
    {
        way = Rounded(way);
        if (!IsLeg(way))
        {
            clay.AddTube(Array.ConvertAll(way, at => GroundAt(at, _solids.Count)), radius, with);
            return;
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            clay.AddTube(Array.ConvertAll(way, at => LegAt(at, side, radius)), radius, with);
    }

    bool IsLeg(Vector2[] way) =>
        form.IsStoodOn && Array.Exists(way, at => at.Y > ClayCube.Ground - ClayCube.Legs);

    /// <summary>Where it would go through the ground it lies there, and points away.</summary>
    static Vector3 LegAt(Vector2 place, int side, float radius)
    {
        var below = Math.Max(0, place.Y + radius - ClayCube.Ground);
        return new(place.X, place.Y - below, side * (DepthOfLegs + below));
    }

    /// <summary>With a point more between any two, on the curve on which they lie; corners stay.</summary>
    static Vector2[] Rounded(Vector2[] way)
    {
        var rounded = new List<Vector2>();
        for (var i = 0; i + 1 < way.Length; i++)
        {
            var (from, to) = (way[i], way[i + 1]);
            rounded.Add(from);
            if (i == 0 || i + 2 == way.Length)
                continue;
            var bend = from + to - way[i - 1] - way[i + 2];
            if (bend.LengthSquared() < Vector2.DistanceSquared(from, to) / 2)
                rounded.Add((from + to) / 2 + bend / 16);
        }
        rounded.Add(way[^1]);
        return [.. rounded];
    }

    static float WidthOf(List<Vector2[]> outlines) => outlines.Max(RightOf) - outlines.Min(LeftOf);

    static float LeftOf(Vector2[] outline) => outline.Min(point => point.X);

    static float RightOf(Vector2[] outline) => outline.Max(point => point.X);
}
