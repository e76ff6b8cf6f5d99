using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>Draws rings that spread from a character while its power finds objects or shows more of the arena.</summary>
public sealed class ScanRingsView : Visual
{
    const int RingCount = 2;
    const float MaxRadius = 7;
    const float SecondsToReach = 1.4f;
    const float Width = 0.35f;
    const float Outline = 0.14f;
    const float FadeSeconds = 0.3f;

    float _presence;

    public ScanRingsView() => RenderQueue = ArenaRenderQueues.MarkedArea;

    public bool IsScanning { get; set; }

    public override Bounds Bounds => Bounds.Around(Position.XY(), MaxRadius + Width);

    protected override void OnUpdate() =>
        _presence = _presence.MoveTowards(IsScanning ? 1 : 0, Clock.Delta / FadeSeconds);

    protected override void Draw(DrawList list)
    {
        if (_presence <= 0)
            return;
        for (var i = 0; i < RingCount; i++)
        {
            var way = (Clock.Time / SecondsToReach + i / (float)RingCount) % 1;
            var (radius, alpha) = (MaxRadius * way, _presence * Math.Min(1, 2 * (1 - way)));
            list.AddRing(
                Position.XY(),
                radius,
                Width + 2 * Outline,
                Tint.Darker(0.3f).WithAlpha(alpha)
            );
            list.AddRing(Position.XY(), radius, Width, Tint.Lighter(0.6f).WithAlpha(alpha));
        }
    }
}
