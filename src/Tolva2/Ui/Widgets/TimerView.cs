using Tolva2.Cloud;
using Tolva2.Sdk;

namespace Tolva2.Ui;

/// <summary>Shows the time until a date on the label of the same object.</summary>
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

    /// <summary>Stops the countdown. The label keeps its text.</summary>
    public void Pause() => _isPlaying = false;

    protected override void OnUpdate()
    {
        if (!_isPlaying)
            return;
        var left = ServiceController.Get<ITimeController>().TimeUntil(_expiration);
        // Update once per second. Times between 1 and -1 round to 0, so the countdown ends one second late.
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
