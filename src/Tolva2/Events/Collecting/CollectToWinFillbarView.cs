using System.Globalization;
using Tolva2.Ui;

namespace Tolva2.Events;

/// <summary>A vertical progress bar. A disc with the number of collected objects moves up with the filled part.</summary>
public sealed class CollectToWinFillbarView : Element
{
    const float BarWidth = 74;
    const float DiscSize = 124;

    ProgressBar _bar = null!;
    Image _disc = null!;
    Label _amount = null!;
    float _count;

    public static CollectToWinFillbarView Make(UiKit kit, float height)
    {
        var view = New<CollectToWinFillbarView>("Progress");
        view.SetSize(new(DiscSize, height));
        view.Add(
            view._bar = kit.ProgressBar("Progress", Palette.Green, height, BarWidth)
                .On(ElementLayout.Middle)
        );
        view._bar.Object.LocalDegreesAboutZ = 90;
        view.Add(view._disc = kit.Icon(ControlPictures.Knob(DiscSize), DiscSize));
        view._disc.Add(
            view._amount = kit.PlainText("", TextStyles.Strong with { Size = 54 }, DiscSize - 30)
        );
        return view;
    }

    public void SetFillColour(Colour colour) => _bar.SetFillColour(colour);

    public void SetValue(float progress, float count)
    {
        _count = count;
        _bar.SetFillFraction(progress);
        _disc.On(ElementLayout.Bottom, y: progress * Height);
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
