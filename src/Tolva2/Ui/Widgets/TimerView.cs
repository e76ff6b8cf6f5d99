using Tolva2.Cloud;
using Tolva2.Sdk;

namespace Tolva2.Ui;

/// <summary>Beside a label: counts the time down to a date, and says so when it is over.</summary>
public sealed class TimerView : Component
{
    const float PulseScale = 1.3f;
    const float PulseSeconds = 0.25f;

    Action? _onExpiration;
    DateTime _expiration;
    int _shownSeconds;
    bool _isPlaying;
    bool _pulses;
    bool _showsEndedText;

    Label Label => Get<Label>()!;

    public void Initialize(
        DateTime expiration,
        Action? onTimeExpiration = null,
        bool pulse = true,
        bool setTextOnExpiration = false
    )
    {
        (_expiration, _onExpiration) = (expiration, onTimeExpiration);
        (_pulses, _showsEndedText) = (pulse, setTextOnExpiration);
        _isPlaying = true;
    }

    /// <summary>The text stays as it is.</summary>
    public void Pause() => _isPlaying = false;

    protected override void OnUpdate()
    {
        if (!_isPlaying || ServiceController.TryGet<ITimeController>() is not { } time)
            return;
        var left = time.TimeUntil(_expiration);
        // The last second stands until a whole one has passed since the end.
        if ((int)left.TotalSeconds == _shownSeconds)
            return;
        _shownSeconds = (int)left.TotalSeconds;
        if (left > TimeSpan.Zero)
            Show(left);
        else
            EndCountdown();
    }

    void Show(TimeSpan left)
    {
        Label.Text = TextFormatHelper.TimeSpanToString(left);
        if (_pulses)
            Label.GrowTo(PulseScale, PulseSeconds).OnComplete(() => Label.GrowTo(1, PulseSeconds));
    }

    void EndCountdown()
    {
        _isPlaying = false;
        if (_showsEndedText)
            Label.TranslationKey = "Ended";
        _onExpiration?.Invoke();
    }
}
