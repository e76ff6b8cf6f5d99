using System.Globalization;
using Tolva2.Ui;

namespace Tolva2.Events;

/// <summary>A vertical progress bar. A disc with the number of collected objects moves up with the filled part.</summary>
public sealed class CollectToWinFillbarView : Element
{
    const float BarWidth = 74;
    const float DiscSize = 124;

    readonly ProgressBar _bar;
    readonly Image _disc;
    readonly Label _amount;
    float _count;

    public CollectToWinFillbarView(UiKit kit, float height)
        : base("Progress")
    {
        SetSize(new(DiscSize, height));
        Add(
            _bar = kit.ProgressBar("Progress", Palette.Green, height, BarWidth)
                .On(ElementLayout.Middle)
        );
        _bar.Object.LocalDegreesAboutZ = 90;
        Add(_disc = kit.Icon(ControlPictures.Knob(DiscSize), DiscSize));
        _disc.Add(_amount = kit.PlainText("", TextStyles.Strong with { Size = 54 }, DiscSize - 30));
    }

    public void SetFillColour(Colour colour) => _bar.SetFillColour(colour);

    /// <param name="progress">Filled part of the bar, from 0 to 1.</param>
    /// <param name="count">Number of collected objects. Fractions occur during an animation, and are rounded up.</param>
    public void SetValue(float progress, float count)
    {
        _count = count;
        _bar.SetFillFraction(progress);
        _disc.At(ElementLayout.Bottom, y: progress * (Height - DiscSize));
        _amount.Text = ((int)MathF.Ceiling(count)).ToString(CultureInfo.InvariantCulture);
    }

    public Tween AnimateValue(float progress, int count, float seconds)
    {
        var (from, fromCount) = (_bar.FillFraction, _count);
        return Tweens
            .FromTo(0, 1, seconds, share =>
                SetValue(
                    float.Lerp(from, progress, share),
                    float.Lerp(fromCount, count, Math.Min(1, share))
                )
            )
            .Ease(Ease.OutBack)
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }
}
