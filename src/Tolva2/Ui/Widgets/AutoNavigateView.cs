namespace Tolva2.Ui;

/// <summary>Shows a countdown on an image or a slider, and runs a callback when the time is up.</summary>
public sealed class AutoNavigateView : Component
{
    float _seconds = 3;
    Action? _onComplete;

    public bool StartsCountdownWhenEnabled { get; init; } = true;

    public Image? FillImage { get; init; }

    public Slider? Slider { get; init; }

    /// <summary>Label that shows how many seconds are left, or null.</summary>
    public Label? SecondsLabel { get; init; }

    /// <summary>Whether the image or slider fills up during the countdown, instead of emptying.</summary>
    public bool FillsUp { get; init; }

    public void Initialize(float autoNavigateTimeS, Action? onComplete) =>
        (_seconds, _onComplete) = (autoNavigateTimeS, onComplete);

    public void Play()
    {
        Stop();
        var (from, to) = FillsUp ? (0, 1) : (1, 0);
        Tweens
            .FromTo(from, to, _seconds, Show)
            .Ease(Ease.Linear)
            .WithTarget(this)
            .On(TimeSource.Unscaled)
            .OnComplete(() => _onComplete?.Invoke());
    }

    /// <summary>Stops the countdown without running the callback.</summary>
    public void Stop() => Tweens.Kill(this);

    protected override void OnEnabled()
    {
        if (StartsCountdownWhenEnabled)
            Play();
    }

    protected override void OnDisabled() => Stop();

    void Show(float fraction)
    {
        FillImage?.FillAmount = fraction;
        Slider?.Value = fraction;
        var secondsLeft = _seconds * (FillsUp ? 1 - fraction : fraction);
        SecondsLabel?.SetText($"{MathF.Ceiling(secondsLeft)}");
    }
}
