using System.Globalization;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The time that is left in a match against the clock.</summary>
public sealed class MatchClockView : Activable
{
    const int WarningSeconds = 5;

    readonly CachedService<ShorterGameplayController> _clock = new();

    Pill _pill = null!;
    int _shownSeconds = -1;

    public static MatchClockView Make(Kit kit)
    {
        var view = New<MatchClockView>("Match Clock");
        view.SetSize(new(220, 90));
        view.Add(view._pill = kit.Pill("", Palette.Ink.WithAlpha(0.82f)));
        view._pill.Object.IsActive = false;
        return view;
    }

    protected override void OnUpdate()
    {
        var left = _clock.TryGet()?.TimeLeft;
        _pill.Object.IsActive = left is not null;
        var seconds = (int)MathF.Ceiling(left ?? -1);
        if (seconds == _shownSeconds || left is null)
            return;
        _shownSeconds = seconds;
        _pill.Label.Text = string.Create(
            CultureInfo.InvariantCulture,
            $"{seconds / 60:00}:{seconds % 60:00}"
        );
        if (seconds > WarningSeconds)
            return;
        Feedback.Play("GM_Tick");
        _pill.Punch(0.2f, 0.4f).On(Pace.Unscaled);
    }
}
