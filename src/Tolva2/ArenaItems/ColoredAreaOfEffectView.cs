using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.ArenaItems;

/// <summary>A disc on the ground, or a part of one, that shows how far something reaches.</summary>
public sealed class ColoredAreaOfEffectView : Visual
{
    const float GrowSeconds = 0.15f;
    const float ResetSeconds = 0.1f;

    float _radius;

    /// <summary>In degrees, around where its object looks. A whole disc has 360.</summary>
    public float Spread { get; init; } = 360;

    public float RimWidth { get; init; } = 0.2f;

    /// <summary>Without that only its rim is seen.</summary>
    public bool IsFilled { get; init; } = true;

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
        var heading = Object.Up.XY();
        if (IsFilled)
            list.AddDisc(Position.XY(), _radius, Tint.WithAlpha(0.22f), heading, Spread);
        list.AddRing(Position.XY(), _radius, RimWidth, Tint.WithAlpha(0.7f), heading, Spread);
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
