using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>Draws a ring that gets shorter as time runs out.</summary>
public sealed class TimerRingView : Visual
{
    const float Width = 0.26f;
    const float Outline = 0.1f;

    public TimerRingView() => RenderQueue = ArenaRenderQueues.GroundObject;

    public required float Radius { get; init; }

    /// <summary>Fraction of the time that is left, from 1 to 0.</summary>
    public float TimeLeft { get; set; } = 1;

    public override Bounds Bounds => Bounds.Around(Position.XY(), Radius + Width + Outline);

    protected override void Draw(DrawList list)
    {
        var place = Position.XY();
        list.AddRing(place, Radius, Width + 2 * Outline, Palette.Ink);
        list.AddArc(place, Radius, Width, Tint.Lighter(0.3f), TimeLeft);
    }
}
