namespace Tolva2.Ui;

/// <summary>Time that runs out on a picture or a slider; then its screen goes on by itself.</summary>
public sealed class AutoNavigateView : Component
{
    float _seconds = 3;
    Action? _onComplete;

    /// <summary>Starts whenever it is switched on.</summary>
    public bool StartsCountdownWhenEnabled { get; init; } = true;

    public Image? FillImage { get; init; }

    public Slider? Slider { get; init; }

    /// <summary>It fills instead of running empty.</summary>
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

    /// <summary>Nobody is told.</summary>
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
    }
}
