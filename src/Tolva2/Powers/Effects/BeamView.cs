using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>Draws a beam from its object to a target, either straight or as a bolt of lightning.</summary>
public sealed class BeamView : Visual
{
    const int PieceCount = 9;
    const float Width = 0.36f;
    const float OutlineWidthFraction = 1.7f;
    const float CoreWidthFraction = 0.45f;
    const float JumpsPerSecond = 24;

    readonly Vector2[] _line = new Vector2[PieceCount + 1];

    public BeamView()
    {
        RenderQueue = ArenaRenderQueues.AirEffect;
        Material = Line.TransparentMaterial;
    }

    /// <summary>Object at the other end of the beam. If it is null, nothing is drawn.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>How far a bolt of lightning swings to either side, in world units. 0 makes a straight beam.</summary>
    public float ZigzagAmplitude { get; set; }

    public override Bounds Bounds =>
        Target.IsAlive()
            ? Engine
                .Bounds.Around(Position.XY(), Width)
                .With(Target.Position.XY())
                .Grown(ZigzagAmplitude + Width * OutlineWidthFraction)
            : Bounds.Empty;

    protected override void Draw(DrawList list)
    {
        if (!Target.IsAlive())
            return;
        var (from, to) = (Position.XY(), Target.Position.XY());
        var aside = (to - from).NormalizedOrZero().Rotated(90) * ZigzagAmplitude;
        for (var i = 0; i <= PieceCount; i++)
            _line[i] = Vector2.Lerp(from, to, i / (float)PieceCount) + aside * GetSwing(i);
        list.AddLine(_line, Width * OutlineWidthFraction, Tint.Darker(0.5f));
        list.AllowOverlapWithPrevious();
        list.AddLine(_line, Width, Tint);
        list.AllowOverlapWithPrevious();
        list.AddLine(_line, Width * CoreWidthFraction, Colour.White);
    }

    /// <summary>
    /// Returns how far the bolt swings to the side where a piece of it starts, from -1 to 1. Both ends stay in place.
    /// </summary>
    static float GetSwing(int pieceIndex)
    {
        if (pieceIndex is 0 or PieceCount)
            return 0;
        var moment = MathF.Floor(Clock.Time * JumpsPerSecond);
        var swing = 0.6f + 0.4f * MathF.Sin(pieceIndex * 2.3f + moment * 78.233f);
        return pieceIndex % 2 == 0 ? swing : -swing;
    }
}
