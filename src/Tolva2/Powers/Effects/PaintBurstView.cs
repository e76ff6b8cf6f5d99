using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>
/// A thick blot of paint that a power throws on the ground. It bursts open, fills up until the paint has become land, and then
/// sinks into that land.
/// </summary>
sealed class PaintBurstView : Visual
{
    const float BurstSeconds = 0.2f;

    /// <summary>Blots that take longer to fill up start small and grow. Otherwise, players would take them for land.</summary>
    const float MaxFillSecondsAtFullSize = 1.5f;
    const float StartSizeOfGrowingBlots = 0.3f;

    /// <summary>How long the blot stays thick after it has filled up.</summary>
    const float HoldSeconds = 0.15f;
    const float SinkSeconds = 0.2f;
    const float FadeSeconds = 0.15f;

    const float Thickness = 0.5f;
    const float ShadowLength = 0.45f;
    const float EdgeWidth = 0.2f;

    /// <summary>Number of round tongues of paint at the edge of a full disc.</summary>
    const int TongueCount = 10;

    /// <summary>How far the tongues reach, as a fraction of the radius.</summary>
    const float TongueLength = 0.2f;

    /// <summary>How much wider than its land a sector of paint is, because it has round corners.</summary>
    const float SectorWidening = 1.3f;
    const int TonguesOfSector = 3;

    const int PointCount = 180;
    const int GlossPointCount = 10;

    static readonly int[] Triangles =
    [
        .. Enumerable.Range(1, PointCount).SelectMany(i => (int[])[0, i, i % PointCount + 1]),
    ];

    /// <summary>The centre, followed by the outline. Used again for each blot and frame.</summary>
    static readonly Vector2[] PointBuffer = new Vector2[PointCount + 1];
    static readonly Vector2[] GlossBuffer = new Vector2[GlossPointCount];

    readonly float _startTime = Clock.Time;
    readonly float _firstTongue = Dice.Effects.Next() * MathF.Tau;

    public PaintBurstView() => RenderQueue = ArenaRenderQueues.MarkedArea;

    /// <summary>Average distance from the middle to the edge, in world units.</summary>
    public required float Radius { get; init; }

    /// <summary>Angle of the painted sector in degrees, centred on the object's direction. 360 makes a full disc.</summary>
    public float ArcDegrees { get; init; } = 360;

    /// <summary>Seconds until all the paint has become land. Meanwhile, a darker area grows from the middle.</summary>
    public float FillSeconds { get; init; }

    public override Bounds Bounds =>
        Bounds.Around(Position.XY(), Radius * (1 + 2 * TongueLength) + Thickness + ShadowLength);

    float Age => Clock.Time - _startTime;

    float SinkStart => MathF.Max(BurstSeconds, FillSeconds) + HoldSeconds;

    protected override void OnUpdate()
    {
        if (Age > SinkStart + SinkSeconds + FadeSeconds)
            Object.Destroy();
    }

    protected override void Draw(DrawList list)
    {
        var filled = FillSeconds > 0 ? MathF.Min(1, Age / FillSeconds) : 1;
        var size =
            GetSize(filled)
            * Easing.Evaluate(Ease.OutBack, MathF.Min(Age, BurstSeconds), BurstSeconds);
        var height = 1 - Math.Clamp((Age - SinkStart) / SinkSeconds, 0, 1);
        var alpha = 1 - Math.Clamp((Age - SinkStart - SinkSeconds) / FadeSeconds, 0, 1);
        SetOutline(size, height);
        var outline = PointBuffer.AsSpan(1);
        if (height > 0)
        {
            var (bottom, side) = (Thickness * height, Tint.Darker(0.35f));
            var shade = Colour.Black.WithAlpha(0.22f * height);
            list.AddSideFaces(outline, bottom, bottom + ShadowLength, shade, shade.WithAlpha(0));
            list.AddSideFaces(outline, 0, bottom, side, side);
        }
        list.AddPolygon(PointBuffer, Triangles, Tint.WithAlpha(alpha));
        if (height <= 0)
            return;
        list.AddLine(outline, EdgeWidth * height, Tint.Lighter(0.45f), isClosed: true);
        if (filled < 1)
        {
            SetOutline(size * filled, height);
            list.AddPolygon(PointBuffer, Triangles, Tint.Darker(0.14f * (1 - filled)));
        }
        DrawGloss(list, size, height);
    }

    /// <summary>Returns the size of the blot as a fraction of its full size.</summary>
    float GetSize(float filled) =>
        FillSeconds > MaxFillSecondsAtFullSize ? float.Lerp(StartSizeOfGrowingBlots, 1, filled) : 1;

    void DrawGloss(DrawList list, float size, float height)
    {
        var (from, to) = ArcDegrees < 360 ? (0.62f, 0.8f) : (0.06f, 0.18f);
        for (var i = 0; i < GlossPointCount; i++)
            GlossBuffer[i] = GetEdgePoint(
                float.Lerp(from, to, i / (GlossPointCount - 1f)),
                size * 0.8f,
                tongueLength: 0
            );
        var colour = Colour.White.WithAlpha(0.7f * height);
        var width = 0.07f * Radius;
        list.AddLine(GlossBuffer, (width * 0.5f, width), (colour, colour));
    }

    void SetOutline(float size, float height)
    {
        PointBuffer[0] = Position.XY();
        for (var i = 0; i < PointCount; i++)
            PointBuffer[i + 1] = GetEdgePoint(i / (float)PointCount, size, TongueLength * height);
    }

    /// <summary>Returns a point on the edge.</summary>
    /// <param name="share">How far around the edge the point is, from 0 to 1.</param>
    /// <param name="size">Size of the blot, where 1 is its full size.</param>
    Vector2 GetEdgePoint(float share, float size, float tongueLength)
    {
        var isSector = ArcDegrees < 360;
        var angle = isSector ? ArcDegrees * SectorWidening * (share - 0.5f) : 360 * share;
        var turn = angle / Maths.DegreesPerRadian;
        var tonguePhase = isSector
            ? share * TonguesOfSector * MathF.PI
            : turn * TongueCount / 2 + _firstTongue;
        // The square root makes the ends of the tongues round and the gaps between them narrow.
        var tongue = MathF.Sqrt(MathF.Abs(MathF.Sin(tonguePhase)));
        var length = 0.7f + 0.3f * MathF.Sin(3 * turn + _firstTongue);
        var distance = 1 + tongueLength * (2 * tongue * length - 1);
        if (isSector)
            distance *= MathF.Sqrt(1 - MathF.Pow(MathF.Abs(2 * share - 1), 10));
        return Position.XY() + Object.Up.XY().Rotated(angle) * (Radius * size * distance);
    }
}
