namespace Tolva2.Ui;

/// <summary>Shows how much of something there is, and bumps when that grows.</summary>
public sealed class Counter : Element
{
    public Image Icon { get; internal set; } = null!;

    public Label Label { get; internal set; } = null!;

    public long Value { get; private set; }

    public void Show(long value)
    {
        Value = value;
        Label.Text = SuperNumber.ConvertToSuperNumber(value).ToLine("0.?");
    }

    /// <summary>Counts up or down to a value.</summary>
    public Tween CountTo(long value, float seconds)
    {
        Tweens.Kill(this);
        var from = Value;
        return Tweens
            .Number(0, 1, seconds, share => Show(from + (long)((value - from) * (double)share)))
            .WithTarget(this)
            .On(Pace.Unscaled);
    }

    public void Bump()
    {
        Tweens.Kill(Icon, complete: true);
        Icon.Punch(0.25f, seconds: 0.25f).On(Pace.Unscaled);
    }
}
