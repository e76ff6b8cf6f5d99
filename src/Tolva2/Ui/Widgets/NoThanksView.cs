namespace Tolva2.Ui;

/// <summary>
/// The quiet way out of an offer. It comes a moment after the offer, so that nobody presses it before having seen what is
/// offered, and it can be pressed once.
/// </summary>
public sealed class NoThanksView : Button
{
    const float FadeSeconds = 0.5f;
    const float HideSeconds = 0.25f;

    DelayedCall? _showing;

    public NoThanksView() => Click += DisableButtons;

    protected override bool IsClickable => IsInteractive && base.IsClickable;

    static Feature<UnifyingNoThanksConfig> Delay => FeatureManager.Configuration.UnifyingNoThanks;

    public void ShowWithDefaultDelay() =>
        ShowWithDelay(Delay.IsEnabled ? Delay.Config.NoThanksDelay : 0);

    public void ShowWithDelay(float delay)
    {
        Stop();
        (IsInteractive, Alpha) = (false, 0);
        _showing = DelayedCall.After(delay, Appear, TimeSource.Unscaled, owner: this);
    }

    /// <summary>The offer can be declined again.</summary>
    public void EnableButtons() => ShowWithDelay(0);

    /// <summary>Something else was chosen.</summary>
    public void DisableButtons()
    {
        Stop();
        IsInteractive = false;
        this.FadeTo(0, HideSeconds);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowWithDefaultDelay();
    }

    protected override void OnDisabled()
    {
        Stop();
        base.OnDisabled();
    }

    void Appear()
    {
        IsInteractive = true;
        this.FadeTo(1, FadeSeconds);
    }

    void Stop()
    {
        _showing?.Cancel();
        Tweens.Kill(this);
    }
}
