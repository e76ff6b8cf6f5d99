using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>Draws lines of wind and stars behind a character that a power makes faster.</summary>
public sealed class SpeedLinesView : Visual
{
    const float Length = 3.6f;
    const float Width = 0.36f;
    const float Outline = 0.22f;
    const float FadeSeconds = 0.2f;

    /// <summary>How far the lines move from the front of the character to their end, in world units.</summary>
    const float Distance = 4;
    const float SecondsToPass = 0.4f;

    /// <summary>How far to the side of the character each line is, in world units. No line covers the character's trail.</summary>
    static readonly float[] SidewaysOffsets = [-1.05f, 1.55f, -1.9f, 1.05f, -1.45f, 1.95f];

    bool _isOn;
    float _presence;

    public SpeedLinesView() => RenderQueue = ArenaRenderQueues.GroundEffect;

    public required PlayerVfxInstanceView StarParticles { get; init; }

    public override Bounds Bounds => Bounds.Around(Position.XY(), Distance + Length);

    public void SetColor(Colour colour)
    {
        Tint = colour;
        StarParticles.SetColor(colour);
    }

    public void SetEmissionEnabled(bool isOn)
    {
        _isOn = isOn;
        StarParticles.SetEmissionEnabled(isOn);
    }

    protected override void OnUpdate() =>
        _presence = _presence.MoveTowards(_isOn ? 1 : 0, Clock.Delta / FadeSeconds);

    protected override void Draw(DrawList list)
    {
        if (_presence <= 0)
            return;
        var back = -Object.Up.XY();
        for (var i = 0; i < SidewaysOffsets.Length; i++)
        {
            var way = (Clock.Time / SecondsToPass + i / (float)SidewaysOffsets.Length) % 1;
            var size = MathF.Sin(way * MathF.PI) * _presence;
            var start =
                Position.XY() + back.Rotated(90) * SidewaysOffsets[i] + back * (way * Distance - 1);
            var end = start + back * Length * size;
            AddSpeedLine(list, start, end, (Width + Outline) * size, Tint.Darker(0.4f));
            AddSpeedLine(list, start, end, Width * size, Colour.White);
        }
    }

    static void AddSpeedLine(
        DrawList list,
        Vector2 start,
        Vector2 end,
        float width,
        Colour colour
    ) => list.AddLine([start, end], (width, 0.02f), (colour, colour.WithAlpha(0)));
}
