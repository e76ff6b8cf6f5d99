namespace Tolva2.Ui;

/// <summary>A share as a ring around something, such as the time that is left.</summary>
public sealed class Ring : Element
{
    public Image Fill { get; internal set; } = null!;

    /// <summary>Between these shares of its height, the picture of the fill is full and empty.</summary>
    public (float Empty, float Full) Span { get; init; } = (0, 1);

    public Colour Colour
    {
        get => Fill.Tint;
        set => Fill.Tint = value;
    }

    public float Share
    {
        get => Maths.InverseLerp(Span.Empty, Span.Full, Fill.FillAmount);
        set => Fill.FillAmount = Maths.Lerp(Span.Empty, Span.Full, Math.Clamp(value, 0, 1));
    }

    public Tween FillTo(float share, float seconds)
    {
        Tweens.Kill(this);
        return Tweens
            .To(() => Share, value => Share = value, share, seconds)
            .Ease(Ease.Linear)
            .WithTarget(this)
            .On(Pace.Unscaled);
    }
}
