namespace Tolva2.Skins;

/// <summary>Forms what others paint: solid parts become bodies, and what is painted on them is bent to their surface.</summary>
sealed class SkinMeshPen(
    SkinMeshBuilder builder,
    SkinPartForm form,
    CharacterCube cube,
    Colour body,
    Colour colour
) : SkinPen(body, colour)
{
    /// <summary>More than the corners of two coats differ where the cube is round.</summary>
    const float CoatHeight = 0.09f;
    const float FirstCoatHeight = 0.45f;

    /// <summary>Things with holes are cut into strips, which have none.</summary>
    const float StripWidth = 9;

    /// <summary>What comes so near to both edges of a round thing goes around it.</summary>
    const float WrapMargin = 1.5f;
    const float MinBeltWidth = 62;

    /// <summary>Thinner lines on something are painted there.</summary>
    const float MinTubeWidth = 12;

    /// <summary>What lies on the face hangs straight down where the cube ends.</summary>
    static readonly Vector2 FaceHalfSize = CharacterCube.HalfSize.XY() * 0.72f;

    const float PeakWidth = 0.84f;
    const float PeakReach = 17;

    /// <summary>Before the middle of the cube, and behind it.</summary>
    const float LegDepth = 13;

    /// <summary>How thick it is at which share of its length.</summary>
    static readonly (float Height, float Radius)[] QuillProfile =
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
    static readonly (float Place, float Radius)[] StripeProfile =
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
    static readonly (float Degrees, int Count)[] QuillRows = [(0, 15), (28, 13), (54, 9), (78, 4)];

    readonly List<SkinSolid> _solids = form.IsOnFace ? [cube] : [];
    Shape? _clip;

    /// <summary>How far above the ground the next coat of paint lies.</summary>
    float NextCoatHeight => FirstCoatHeight + CoatHeight * builder.PaintCoats;

    public override Shape LowerBody { get; } = Shape.Box(10, 67, 80, 40);

    public override void Fill(Shape shape, Colour? colour = null)
    {
        if (_solids.Count == 0)
        {
            DrawSolid(shape, colour);
            return;
        }
        var pieces = GetPiecesWithoutHoles(
            form.IsOnFace ? shape.Intersect(CharacterCube.Outline) : shape
        );
        if (pieces.Count == 0)
            return;
        var lift = NextCoatHeight;
        builder.PaintCoats++;
        builder.AddShapeOnSurface(
            pieces,
            place => GetFrontPoint(place, _solids.Count),
            colour ?? Colour,
            lift
        );
        if (FindSolidToWrap(pieces) is { } below)
            builder.AddShapeOnSurface(
                pieces,
                below.GetBackPoint,
                colour ?? Colour,
                lift,
                facesBack: true
            );
    }

    public override void Stroke(Shape path, Colour colour, float width)
    {
        var ways = path.ToPolylines();
        var points = ways.SelectMany(way => way).ToArray();
        var isPaint = width < MinTubeWidth && points.Count(IsCovered) * 2 >= points.Length;
        if (_clip is not null || isPaint)
        {
            Fill(path.Stroked(width), colour);
            return;
        }
        foreach (var way in ways)
            AddTube(way, colour, width / 2);
    }

    protected override void DrawWhisker(Shape path, Colour colour, float width)
    {
        foreach (var way in path.ToPolylines())
            AddTube(way, colour, width / 2);
    }

    /// <summary>What is round casts its own shade.</summary>
    protected override void DrawRopeShade(Shape path, Colour colour, float width) { }

    public override void DrawRopeStripe(Vector2 from, Vector2 to, Colour colour, float width)
    {
        var across = to - from;
        var along = new Vector2(-across.Y, across.X).NormalizedOrZero() * width / 2;
        var radius = (across.Length() + width) / 2;
        builder.AddTaperedTube([.. StripeProfile.Select(At)], colour);

        (Vector3, float) At((float Place, float Radius) at) =>
            (GetBasePoint((from + to) / 2 + along * at.Place, _solids.Count), radius * at.Radius);
    }

    public override void DrawQuillBall(Vector2 middle, float radius, float length)
    {
        DrawSolid(Shape.Circle(middle.X, middle.Y, radius));
        var size = new Vector3(radius, radius, form.HalfThickness);
        foreach (var (lean, count) in QuillRows)
        foreach (var degrees in GetQuillAngles(count))
        {
            var (flat, back) = (Maths.Direction(degrees - 90), Maths.Direction(lean));
            var way = new Vector3(flat * back.X, back.Y);
            var foot = new Vector3(middle, form.Depth) + way * size;
            builder.AddTaperedTube(
                [.. QuillProfile.Select(at => (foot + way * at.Height * length, at.Radius))],
                Colour
            );
        }
    }

    public override void DrawSolid(Shape shape, Colour? colour = null, float thickness = Thickness)
    {
        var outlines = ApplyClip(shape).ToPolylines();
        if (outlines.Count == 0)
            return;
        var isWide = WidthOf(outlines) >= MinBeltWidth;
        var liesOnOther = !form.IsOnFace && outlines[0].All(IsCovered);
        if (form.IsLathed && !liesOnOther && (isWide || !form.IsOnFace))
        {
            var ring = new LatheSolid(outlines, form);
            ring.AddTo(builder, colour ?? Colour);
            _solids.Add(ring);
            return;
        }
        if (form.IsBall && !liesOnOther)
        {
            var ball = new BallSolid(outlines[0], form);
            ball.AddTo(builder, colour ?? Colour);
            _solids.Add(ball);
            return;
        }
        var below = _solids.Count;
        if (IsLeg(outlines[0]))
        {
            Add(place => new(place, LegDepth));
            Add(place => new(place, -LegDepth));
        }
        else
            Add(place => liesOnOther ? GetFrontPoint(place, below) : GetBasePoint(place, below));

        void Add(Func<Vector2, Vector3> ground)
        {
            var height = form.HalfThickness * thickness / Thickness;
            // No paint shows through its edge.
            var lift =
                form.IsOnFace && builder.PaintCoats > 0 ? Math.Min(NextCoatHeight, height / 2) : 0;
            var cushion = new CushionSolid(outlines, ground, height, lift);
            cushion.AddTo(builder, GetPiecesWithoutHoles(shape), colour ?? Colour);
            _solids.Add(cushion);
        }
    }

    public override void DrawBump(Shape shape, Colour? colour = null) => DrawSolid(shape, colour);

    /// <summary>Stands out to the front, and does not reach the back.</summary>
    public override void DrawCapPeak(
        Shape shape,
        Colour? colour = null,
        float thickness = Thickness
    )
    {
        var outlines = shape.ToPolylines();
        foreach (var outline in outlines)
        foreach (ref var point in outline.AsSpan())
            point.X = 50 + (point.X - 50) * PeakWidth;
        var peak = new LatheSolid(outlines, form with { Depth = form.Depth - PeakReach });
        peak.AddTo(builder, colour ?? Colour);
        _solids.Add(peak);
    }

    public override void DrawClipped(Shape clip, Action draw)
    {
        var outer = _clip;
        _clip = ApplyClip(clip);
        draw();
        _clip = outer;
    }

    Shape ApplyClip(Shape shape) => _clip is null ? shape : shape.Intersect(_clip);

    /// <summary>Pieces without holes.</summary>
    List<Vector2[]> GetPiecesWithoutHoles(Shape shape)
    {
        var whole = ApplyClip(shape);
        var outlines = whole.ToPolylines();
        if (outlines.Count <= 1)
            return outlines;
        var (left, right) = (outlines.Min(LeftOf), outlines.Max(RightOf));
        outlines.Clear();
        for (var x = left; x < right; x += StripWidth)
            outlines.AddRange(whole.Intersect(Shape.Box(x, -200, StripWidth, 500)).ToPolylines());
        return outlines;
    }

    /// <summary>On what a thing stands that comes after so many others.</summary>
    Vector3 GetBasePoint(Vector2 place, int solidCount)
    {
        if (form.IsOnFace)
        {
            var middle = CharacterCube.Middle.XY();
            return new(
                place,
                GetFrontPoint(
                    Vector2.Clamp(place, middle - FaceHalfSize, middle + FaceHalfSize),
                    solidCount
                ).Z
            );
        }
        var aside = Math.Max(0, MathF.Abs(place.X - 50) - 18);
        return new(place, form.Depth + aside * form.SweepBack);
    }

    bool IsCovered(Vector2 place) => _solids.Exists(solid => solid.Covers(place));

    /// <summary>The front of the first things; beside all of them, that of the nearest one.</summary>
    Vector3 GetFrontPoint(Vector2 place, int solidCount)
    {
        Vector3? nearest = null;
        for (var i = 0; i < solidCount; i++)
            if (_solids[i].Covers(place))
            {
                var front = _solids[i].GetFrontPoint(place);
                if (nearest is null || front.Z < nearest.Value.Z)
                    nearest = front;
            }
        return nearest
            ?? _solids
                .Take(solidCount)
                .MaxBy(solid => solid.GetDistanceInside(place))!
                .GetFrontPoint(place);
    }

    /// <summary>What is cut off by the edge of the thing below goes on behind it.</summary>
    SkinSolid? FindSolidToWrap(List<Vector2[]> pieces)
    {
        var points = pieces.SelectMany(piece => piece).ToArray();
        var middle = points.Aggregate((a, b) => a + b) / points.Length;
        var below = _solids.FindLast(solid => solid.Covers(middle));
        if (form.IsPaintedOnBack)
            return below ?? _solids[^1];
        if (below is CushionSolid cushion)
            return !form.IsOnFace && points.Count(cushion.IsAtEdge) * 2 > points.Length
                ? below
                : null;
        return
            below is not null
            && !below.Covers(middle.WithX(LeftMost()))
            && !below.Covers(middle.WithX(RightMost()))
            ? below
            : null;

        float LeftMost() => pieces.Min(LeftOf) - WrapMargin;

        float RightMost() => pieces.Max(RightOf) + WrapMargin;
    }

    void AddTube(Vector2[] path, Colour colour, float radius)
    {
        path = SmoothPath(path);
        if (!IsLeg(path))
        {
            builder.AddTube(
                Array.ConvertAll(path, at => GetBasePoint(at, _solids.Count)),
                radius,
                colour
            );
            return;
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            builder.AddTube(
                Array.ConvertAll(path, at => GetLegPoint(at, side, radius)),
                radius,
                colour
            );
    }

    bool IsLeg(Vector2[] path) =>
        form.HasLegs
        && Array.Exists(path, at => at.Y > CharacterCube.GroundY - CharacterCube.LegHeight);

    /// <summary>Where it would go through the ground it lies there, and points away.</summary>
    static Vector3 GetLegPoint(Vector2 place, int side, float radius)
    {
        var below = Math.Max(0, place.Y + radius - CharacterCube.GroundY);
        return new(place.X, place.Y - below, side * (LegDepth + below));
    }

    /// <summary>With a point more between any two, on the curve on which they lie; corners stay.</summary>
    static Vector2[] SmoothPath(Vector2[] path)
    {
        var rounded = new List<Vector2>();
        for (var i = 0; i + 1 < path.Length; i++)
        {
            var (from, to) = (path[i], path[i + 1]);
            rounded.Add(from);
            if (i == 0 || i + 2 == path.Length)
                continue;
            var bend = from + to - path[i - 1] - path[i + 2];
            if (bend.LengthSquared() < Vector2.DistanceSquared(from, to) / 2)
                rounded.Add((from + to) / 2 + bend / 16);
        }
        rounded.Add(path[^1]);
        return [.. rounded];
    }

    static float WidthOf(List<Vector2[]> outlines) => outlines.Max(RightOf) - outlines.Min(LeftOf);

    static float LeftOf(Vector2[] outline) => outline.Min(point => point.X);

    static float RightOf(Vector2[] outline) => outline.Max(point => point.X);
}
