using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.ArenaItems;

/// <summary>The bubble around a character that nobody can harm.</summary>
public sealed class ShieldView : Visual
{
    /// <summary>In units of the canvas.</summary>
    const float Size = 150;
    const float ShowSeconds = 0.3f;
    const float BreathsPerSecond = 0.8f;
    const float Breath = 0.04f;

    static readonly Colour Blue = new(0, 0.8f, 1);

    PlayerVfxInstanceView _destroyParticles = null!;
    float _size;

    public override Bounds Bounds => Bounds.Around(Position.XY(), 3);

    /// <summary>An animated shield breaks into drops when it ends.</summary>
    public void SetActivated(bool isActivated, bool animate)
    {
        Tweens.Kill(this);
        if (!isActivated)
        {
            _size = 0;
            if (animate)
                _destroyParticles.Play();
            return;
        }
        Tweens
            .Number(_size, 1, ShowSeconds, value => _size = value)
            .Ease(Ease.OutBack)
            .WithTarget(this);
    }

    protected override void OnCreated()
    {
        _destroyParticles = MatchEffects.ShieldBreaks.Instantiate<PlayerVfxInstanceView>(Object);
        _destroyParticles.SetColor(Blue);
    }

    protected override void Draw(DrawList list)
    {
        if (_size <= 0)
            return;
        var breath = 1 + Breath * MathF.Sin(Clock.Time * BreathsPerSecond * MathF.Tau);
        var scale = _size * breath * Object.WorldScale.X / ArenaScale.UnitsPerWorldUnit;
        list.Add(
            [Bubble.QuadIn(new(-Size / 2, -Size / 2, Size, Size), Colour.White)],
            Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(Position.XY()),
            Colour.White
        );
    }

    static Picture Bubble => Picture.Of("Shield", Size, Size, drawing =>
        {
            var bubble = Shape.Circle(Size / 2, Size / 2, Size / 2 - 5);
            drawing.Glow(bubble, Blue.WithAlpha(0.08f), Blue.WithAlpha(0.5f));
            drawing.Line(bubble, Colour.White.WithAlpha(0.85f), 6);
            drawing.Line(Shape.Parse("M 32 62 Q 38 38 60 30"), Colour.White.WithAlpha(0.9f), 9);
        });
}
