namespace Tolva2.Ui;

/// <summary>
/// Button that declines an offer. It appears a moment after the offer, so that the player sees what is offered before pressing
/// it.
/// </summary>
public sealed class NoThanksView : Button
{
    const float FadeSeconds = 0.5f;
    const float HideSeconds = 0.25f;

    DelayedCall? _showing;

    public NoThanksView()
        : base("NoThanks") => Click += DisableButtons;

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

    /// <summary>Shows the button again at once, because the offer can still be declined.</summary>
    public void EnableButtons() => ShowWithDelay(0);

    /// <summary>Fades the button out and ignores clicks, because the player has accepted or declined the offer.</summary>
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
