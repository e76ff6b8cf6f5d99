namespace Tolva2.Skins;

/// <summary>Forms what others paint: solid parts become bodies, and what is painted on them is bent to their surface.</summary>
sealed class ClayPen(ClayMesh clay, SkinForm form, ClayCube cube, Colour body, Colour colour)
    : SkinPen(body, colour)
{
    /// <summary>More than the corners of two coats differ where the cube is round.</summary>
    const float CoatHeight = 0.09f;
    const float FirstCoat = 0.22f;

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
    const int PointsInTube = 10;

    readonly List<ClaySolid> _solids = form.IsOnFace ? [cube] : [];
    Shape? _inside;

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
        var lift = FirstCoat + CoatHeight * clay.Coats++;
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

    public override void Rope(
        string path,
        Colour with,
        float width,
        Colour edge,
        float edgeWidth,
        float drop = 3
    ) => Line(Shape.Parse(path), with, width);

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
        var below = _solids.Count;
        var cushion = new ClayCushion(
            outlines,
            place => liesOnOther ? FrontAt(place, below) : GroundAt(place, below),
            form.Thickness * thickness / Thickness
        );
        cushion.AddTo(clay, Cut(shape), with ?? Colour);
        _solids.Add(cushion);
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
        var rings = new List<Vector3[]>();
        for (var i = 0; i < way.Length; i++)
        {
            var along = way[Math.Min(i + 1, way.Length - 1)] - way[Math.Max(i - 1, 0)];
            along = along.NormalizedOrZero();
            if (i == 0)
                AddEnd(-along, [0.02f, 0.6f, 0.9f]);
            rings.Add(Ring(way[i], along, radius));
            if (i == way.Length - 1)
                AddEnd(along, [0.9f, 0.6f, 0.02f]);

            void AddEnd(Vector2 outward, ReadOnlySpan<float> sizes)
            {
                foreach (var size in sizes)
                    rings.Add(
                        Ring(
                            way[i] + outward * radius * MathF.Sqrt(1 - size * size),
                            along,
                            radius * size
                        )
                    );
            }
        }
        clay.AddRings([.. rings], with);

        Vector3[] Ring(Vector2 middle, Vector2 along, float size)
        {
            var ring = new Vector3[PointsInTube];
            var (across, centre) = (
                new Vector2(-along.Y, along.X),
                GroundAt(middle, _solids.Count)
            );
            for (var k = 0; k < PointsInTube; k++)
            {
                var around = Maths.Direction(k * 360f / PointsInTube) * size;
                ring[k] = new Vector3(middle + across * around.X, centre.Z + around.Y);
            }
            return ring;
        }
    }

    static float WidthOf(List<Vector2[]> outlines) => outlines.Max(RightOf) - outlines.Min(LeftOf);

    static float LeftOf(Vector2[] outline) => outline.Min(point => point.X);

    static float RightOf(Vector2[] outline) => outline.Max(point => point.X);
}
