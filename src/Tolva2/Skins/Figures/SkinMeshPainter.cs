namespace Tolva2.Skins;

/// <summary>
/// Builds the 3D model of a skin part from the same calls that draw its picture. Thick shapes become solid, and flat ones are
/// bent to the surface below them, like paint.
/// </summary>
sealed class SkinMeshPainter(
    SkinMeshBuilder builder,
    SkinPartMeshOptions meshOptions,
    CharacterCube cube,
    Colour bodyColour,
    Colour colour
) : SkinPartPainter(bodyColour, colour)
{
    /// <summary>Distance between two layers of paint, so that the lower one does not show through on curves.</summary>
    const float PaintLayerHeight = 0.09f;
    const float FirstPaintLayerHeight = 0.45f;

    /// <summary>
    /// Shapes with holes are cut into strips of this width. Holes are wider, so that no strip contains a whole one.
    /// </summary>
    const float StripWidth = 9;

    /// <summary>Paint that comes this close to both sides of a shape goes around to the back.</summary>
    const float WrapMargin = 1.5f;
    const float MinBeltWidth = 62;

    /// <summary>Thinner lines that lie on another shape are painted on it. All other lines become tubes.</summary>
    const float MinTubeWidth = 12;

    /// <summary>Half the size of the area where parts follow the curve of the face. Beyond it, they are straight.</summary>
    static readonly Vector2 FaceHalfSize = CharacterCube.HalfSize.XY() * 0.72f;

    const float PeakWidth = 0.84f;
    const float CapPeakLength = 17;

    /// <summary>Shape of a stripe around a tail: its relative radius between one edge (-1) and the other (1).</summary>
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

    readonly List<SkinShape3D> _shapes3D = meshOptions.IsOnFace ? [cube] : [];
    Shape? _clip;

    /// <summary>How far above the surface the next layer of paint lies.</summary>
    float NextPaintLayerHeight =>
        FirstPaintLayerHeight + PaintLayerHeight * builder.PaintLayerCount;

    public override Shape LowerBody { get; } = Shape.Box(10, 67, 80, 40);

    public override void Fill(Shape shape, Colour? colour = null)
    {
        if (_shapes3D.Count == 0)
        {
            DrawThickShape(shape, colour);
            return;
        }
        var pieces = GetPiecesWithoutHoles(
            meshOptions.IsOnFace ? shape.Intersect(CharacterCube.FrontOutline) : shape
        );
        if (pieces.Count == 0)
            return;
        var layerHeight = NextPaintLayerHeight;
        builder.PaintLayerCount++;
        builder.AddShapeOnSurface(
            pieces,
            place => GetFrontPoint(place, _shapes3D.Count),
            colour ?? PartColour,
            layerHeight
        );
        if (FindShapeToWrapAround(pieces) is { } below)
            builder.AddShapeOnSurface(
                pieces,
                below.GetBackPoint,
                colour ?? PartColour,
                layerHeight,
                facesBack: true
            );
    }

    public override void Stroke(Shape path, Colour colour, float width)
    {
        var lines = path.ToPolylines();
        var points = lines.SelectMany(line => line).ToArray();
        var isPaint = width < MinTubeWidth && points.Count(IsOnAnyShape) * 2 >= points.Length;
        if (_clip is not null || isPaint)
        {
            Fill(path.Stroked(width), colour);
            return;
        }
        foreach (var line in lines)
            AddTube(line, colour, width / 2);
    }

    protected override void DrawWhisker(Shape path, Colour colour, float width)
    {
        foreach (var line in path.ToPolylines())
            AddTube(line, colour, width / 2);
    }

    /// <summary>Draws nothing. In 3D, the light already makes a tube look round.</summary>
    protected override void DrawTubeShading(Shape path, Colour colour, float width) { }

    public override void DrawTubeStripe(Vector2 from, Vector2 to, Colour colour, float width)
    {
        var across = to - from;
        var along = new Vector2(-across.Y, across.X).NormalizedOrZero() * width / 2;
        var radius = (across.Length() + width) / 2;
        builder.AddTaperedTube([.. StripeProfile.Select(MakeStripeRing)], colour);

        (Vector3, float) MakeStripeRing((float Place, float Radius) ringProfile) =>
            (
                GetAttachmentPoint((from + to) / 2 + along * ringProfile.Place, _shapes3D.Count),
                radius * ringProfile.Radius
            );
    }

    public override void DrawThickShape(
        Shape shape,
        Colour? colour = null,
        float thickness = Thickness
    )
    {
        var outlines = ApplyClip(shape).ToPolylines();
        if (outlines.Count == 0)
            return;
        var isWide = GetWidth(outlines) >= MinBeltWidth;
        var liesOnOther = !meshOptions.IsOnFace && outlines[0].All(IsOnAnyShape);
        if (meshOptions.IsLathed && !liesOnOther && (isWide || !meshOptions.IsOnFace))
        {
            var ring = new LathedShape3D(outlines, meshOptions);
            ring.AddTo(builder, colour ?? PartColour);
            _shapes3D.Add(ring);
            return;
        }
        var below = _shapes3D.Count;
        var height = meshOptions.HalfThickness * thickness / Thickness;
        // Raises the edge above all paint below the shape, or the paint would show through.
        var edgeHeight =
            meshOptions.IsOnFace && builder.PaintLayerCount > 0
                ? Math.Min(NextPaintLayerHeight, height / 2)
                : 0;
        var cushion = new CushionShape3D(
            outlines,
            place => liesOnOther ? GetFrontPoint(place, below) : GetAttachmentPoint(place, below),
            height,
            edgeHeight
        );
        cushion.AddTo(builder, GetPiecesWithoutHoles(shape), colour ?? PartColour);
        _shapes3D.Add(cushion);
    }

    public override void FillThickIn3D(Shape shape) => DrawThickShape(shape);

    /// <summary>Makes the peak stick out at the front of the cap, but not at the back.</summary>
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
        var peak = new LathedShape3D(
            outlines,
            meshOptions with
            {
                Depth = meshOptions.Depth - CapPeakLength,
            }
        );
        peak.AddTo(builder, colour ?? PartColour);
        _shapes3D.Add(peak);
    }

    public override void DrawClipped(Shape clip, Action draw)
    {
        var outer = _clip;
        _clip = ApplyClip(clip);
        draw();
        _clip = outer;
    }

    Shape ApplyClip(Shape shape) => _clip is null ? shape : shape.Intersect(_clip);

    List<Vector2[]> GetPiecesWithoutHoles(Shape shape)
    {
        var whole = ApplyClip(shape);
        var outlines = whole.ToPolylines();
        if (outlines.Count <= 1)
            return outlines;
        var (left, right) = (outlines.Min(GetMinX), outlines.Max(GetMaxX));
        outlines.Clear();
        for (var x = left; x < right; x += StripWidth)
            outlines.AddRange(whole.Intersect(Shape.Box(x, -200, StripWidth, 500)).ToPolylines());
        return outlines;
    }

    /// <summary>
    /// Returns where a new part touches the character: on the shapes of the face, or else at the depth that its options set. Only
    /// the first <paramref name="earlierShapeCount"/> shapes count, so that a part does not lie on itself.
    /// </summary>
    Vector3 GetAttachmentPoint(Vector2 position, int earlierShapeCount)
    {
        if (meshOptions.IsOnFace)
        {
            var middle = CharacterCube.Middle.XY();
            return new(
                position,
                GetFrontPoint(
                    Vector2.Clamp(position, middle - FaceHalfSize, middle + FaceHalfSize),
                    earlierShapeCount
                ).Z
            );
        }
        var aside = Math.Max(0, MathF.Abs(position.X - 50) - 18);
        return new(position, meshOptions.Depth + aside * meshOptions.DepthPerUnitFromCentre);
    }

    bool IsOnAnyShape(Vector2 position) => _shapes3D.Exists(solid => solid.Covers(position));

    /// <summary>
    /// Returns the frontmost point of the first <paramref name="earlierShapeCount"/> shapes at this position. If none of them
    /// covers the position, returns a point on the edge of the nearest one.
    /// </summary>
    Vector3 GetFrontPoint(Vector2 position, int earlierShapeCount)
    {
        Vector3? nearest = null;
        for (var i = 0; i < earlierShapeCount; i++)
            if (_shapes3D[i].Covers(position))
            {
                var front = _shapes3D[i].GetFrontPoint(position);
                if (nearest is null || front.Z < nearest.Value.Z)
                    nearest = front;
            }
        return nearest
            ?? _shapes3D
                .Take(earlierShapeCount)
                .MaxBy(solid => solid.GetDistanceToEdge(position))!
                .GetFrontPoint(position);
    }

    /// <summary>Returns the shape whose back must be painted too, or null if the paint does not reach its edges.</summary>
    SkinShape3D? FindShapeToWrapAround(List<Vector2[]> pieces)
    {
        var points = pieces.SelectMany(piece => piece).ToArray();
        var middle = points.Aggregate((a, b) => a + b) / points.Length;
        var below = _shapes3D.FindLast(solid => solid.Covers(middle));
        if (meshOptions.IsRepeatedOnBack)
            return below ?? _shapes3D[^1];
        if (below is CushionShape3D cushion)
            return !meshOptions.IsOnFace && points.Count(cushion.IsAtEdge) * 2 > points.Length
                ? below
                : null;
        return
            below is not null
            && !below.Covers(middle.WithX(GetXLeftOfPieces()))
            && !below.Covers(middle.WithX(GetXRightOfPieces()))
            ? below
            : null;

        float GetXLeftOfPieces() => pieces.Min(GetMinX) - WrapMargin;

        float GetXRightOfPieces() => pieces.Max(GetMaxX) + WrapMargin;
    }

    void AddTube(Vector2[] path, Colour colour, float radius) =>
        builder.AddTube(
            Array.ConvertAll(SmoothPath(path), at => GetAttachmentPoint(at, _shapes3D.Count)),
            radius,
            colour
        );

    /// <summary>Returns the path with additional points that make its curves smoother. Sharp corners stay.</summary>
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

    static float GetWidth(List<Vector2[]> outlines) =>
        outlines.Max(GetMaxX) - outlines.Min(GetMinX);

    static float GetMinX(Vector2[] outline) => outline.Min(point => point.X);

    static float GetMaxX(Vector2[] outline) => outline.Max(point => point.X);
}
