using System.Globalization;
using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>HUD countdown for a match with a time limit. It is hidden in other matches.</summary>
public sealed class MatchClockView : Activable
{
    const int WarningSeconds = 5;
    const float BarWidth = 320;

    readonly CachedService<ShorterGameplayController> _clock = new();

    readonly ProgressBar _bar;
    int _shownSeconds = -1;

    public MatchClockView(UiKit kit)
        : base("Match Clock")
    {
        Add(_bar = kit.ProgressBar("Time", Palette.Gold, BarWidth, 66).FollowTextDirection());
        SetSize(_bar.Size);
        _bar.Object.IsActive = false;
    }

    protected override void OnUpdate()
    {
        var left = _clock.TryGet()?.TimeLeft;
        _bar.Object.IsActive = left is not null;
        if (left is null)
            return;
        _bar.SetFillFraction(_clock.Get().TimeLeftFraction);
        var seconds = (int)MathF.Ceiling(left.Value);
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        _bar.Label.Text = string.Create(
            CultureInfo.InvariantCulture,
            $"{seconds / 60:00}:{seconds % 60:00}"
        );
        var isLate = seconds <= WarningSeconds;
        _bar.SetFillColour(isLate ? Palette.Danger : Palette.Gold);
        if (!isLate)
            return;
        Feedback.Play("GM_Tick");
        _bar.PunchScale(0.2f, 0.4f).On(TimeSource.Unscaled);
    }
}
