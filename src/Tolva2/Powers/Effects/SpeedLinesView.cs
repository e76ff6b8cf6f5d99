using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>Draws lines of wind and stars behind a character that a power makes faster.</summary>
public sealed class SpeedLinesView : Visual
{
    const float Length = 3.6f;
    const float Start = 0.5f;
    const float Width = 0.55f;
    const float Outline = 0.2f;
    const float FlickersPerSecond = 5;
    const float FadeSeconds = 0.2f;

    /// <summary>How far to the side of the character each line is, in world units. 0 is the middle.</summary>
    static readonly float[] Sides = [-0.85f, 0, 0.85f];

    bool _isOn;
    float _presence;

    public SpeedLinesView() => RenderQueue = ArenaRenderQueues.GroundEffect;

    public required PlayerVfxInstanceView StarParticles { get; init; }

    public override Bounds Bounds => Bounds.Around(Position.XY(), Start + Length);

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
        for (var i = 0; i < Sides.Length; i++)
        {
            var flicker =
                0.75f + 0.25f * MathF.Sin((Clock.Time * FlickersPerSecond + i * 0.37f) * MathF.Tau);
            var start = Position.XY() + back * Start + back.Rotated(90) * Sides[i];
            var end = start + back * Length * flicker * _presence;
            AddSpeedLine(list, start, end, Width + Outline, Tint.Darker(0.4f));
            AddSpeedLine(list, start, end, Width, Tint.Lighter(0.25f));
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
