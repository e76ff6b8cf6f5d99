namespace Tolva2.Ui;

/// <summary>Shows a fraction, such as the time that is left, as a ring around its children.</summary>
public sealed class ProgressRing : Element
{
    /// <param name="fill">Image that is filled as far as the fraction says. The caller adds it to the ring.</param>
    public ProgressRing(Image fill, string? name = null)
        : base(name) => Fill = fill;

    public Image Fill { get; }

    /// <summary>
    /// Values of <see cref="Image.FillAmount"/> at which the picture looks empty and full. They differ from 0 and 1 if the
    /// picture, for example a heart, does not reach the edges of its square.
    /// </summary>
    public (float Empty, float Full) FillAmountRange { get; init; } = (0, 1);

    public Colour Colour
    {
        get => Fill.Tint;
        set => Fill.Tint = value;
    }

    public float FillFraction
    {
        get => Maths.InverseLerp(FillAmountRange.Empty, FillAmountRange.Full, Fill.FillAmount);
        set =>
            Fill.FillAmount = Maths.Lerp(
                FillAmountRange.Empty,
                FillAmountRange.Full,
                Math.Clamp(value, 0, 1)
            );
    }

    public Tween FillTo(float fraction, float seconds)
    {
        Tweens.Kill(this);
        return Tweens
            .To(() => FillFraction, value => FillFraction = value, fraction, seconds)
            .Ease(Ease.Linear)
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }
}
