using Tolva2.Presentation;

namespace Tolva2.ArenaItems;

/// <summary>A disc on the ground that shows how far something will reach.</summary>
public sealed class ColoredAreaOfEffectView : Visual
{
    /// <summary>In units of the canvas.</summary>
    const float Size = 400;
    const float GrowSeconds = 0.15f;
    const float ResetSeconds = 0.1f;

    float _radius;

    public ColoredAreaOfEffectView() => Queue = ArenaQueues.Splash;

    public override Bounds Bounds => Bounds.Around(Position.XY(), _radius);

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
        var radius = _radius * ArenaScale.UnitsPerWorldUnit;
        list.Add(
            [Disc.QuadIn(new(-radius, -radius, radius * 2, radius * 2), Colour.White)],
            Matrix3x2.CreateScale(1 / ArenaScale.UnitsPerWorldUnit)
                * Matrix3x2.CreateTranslation(Position.XY()),
            Tint
        );
    }

    void GrowTo(float radius, float seconds, Ease ease)
    {
        Tweens.Kill(this);
        Tweens
            .Number(_radius, radius, seconds, value => _radius = value)
            .Ease(ease)
            .WithTarget(this);
    }

    static Picture Disc => Picture.Of("Area Of Effect", Size, Size, drawing =>
        {
            var disc = Shape.Circle(Size / 2, Size / 2, Size / 2 - 4);
            drawing.Fill(disc, Colour.White.WithAlpha(0.22f));
            drawing.Line(disc, Colour.White.WithAlpha(0.7f), 7);
        });
}
