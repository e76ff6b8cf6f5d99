namespace Tolva2.Ui;

/// <summary>A share as a ring around something, such as the time that is left.</summary>
public sealed class ProgressRing : Element
{
    public Image Fill { get; internal set; } = null!;

    /// <summary>Between these shares of its height, the picture of the fill is full and empty.</summary>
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
