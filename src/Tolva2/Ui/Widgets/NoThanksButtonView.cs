namespace Tolva2.Ui;

/// <summary>
/// The quiet way on from a screen, which shows it when the time has come. It can be pressed from when it is wholly there
/// until it goes; otherwise a press reaches what lies below.
/// </summary>
public sealed class NoThanksButtonView : Button
{
    const float FadeSeconds = 0.2f;

    public string Text
    {
        set => Object.GetBelow<Label>(inactive: true)!.Text = value;
    }

    public void Show(bool instantly) => Fade(1, instantly);

    public void Hide(bool instantly) => Fade(0, instantly);

    void Fade(float alpha, bool instantly)
    {
        Tweens.Kill(this);
        SetPressable(false);
        var fade = this.FadeTo(alpha, FadeSeconds).OnComplete(() => SetPressable(alpha > 0));
        if (instantly)
            fade.Kill(complete: true);
    }

    void SetPressable(bool isPressable) => IsInteractive = TakesPointer = isPressable;
}
