using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.ArenaItems;

/// <summary>A disc on the ground that shows how far something will reach.</summary>
public sealed class ColoredAreaOfEffectView : Visual
{
    const float GrowSeconds = 0.15f;
    const float ResetSeconds = 0.1f;
    const float RimWidth = 0.2f;

    float _radius;

    public ColoredAreaOfEffectView() => Queue = ArenaQueues.Splash;

    public override Bounds Bounds => Bounds.Around(Position.XY(), _radius + RimWidth);

    public void Setup(Colour colour)
    {
        Tint = colour;
        _radius = 0;
    }

    /// <param name="radius">In units of the world.</param>
    public void SetScale(float radius) => GrowTo(radius, GrowSeconds, Ease.OutBack);

    public void ResetScale() => GrowTo(0, ResetSeconds, Ease.OutQuad);

    protected override void Draw(DrawList list)
    {
        if (_radius <= 0)
            return;
        list.AddDisc(Position.XY(), _radius, Tint.WithAlpha(0.22f));
        list.AddRing(Position.XY(), _radius, RimWidth, Tint.WithAlpha(0.7f));
    }

    void GrowTo(float radius, float seconds, Ease ease)
    {
        Tweens.Kill(this);
        Tweens
            .Number(_radius, radius, seconds, value => _radius = value)
            .Ease(ease)
            .WithTarget(this);
    }
}
