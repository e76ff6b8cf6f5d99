using Tolva2.Audio;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Events;

/// <summary>Shows the remaining seconds of the bonus game in a ring that empties. The last three seconds are red.</summary>
public sealed class BonusGameTimerView : Element
{
    const int WarningSeconds = 3;
    const float RingSize = 240;
    const float DiscSize = 196;
    const float BumpScale = 0.2f;
    const float BumpSeconds = 0.3f;

    readonly CachedService<BonusGameController> _bonusGame = new();

    readonly ProgressRing _ring;
    readonly Label _text;
    float _total;

    public BonusGameTimerView(UiKit kit)
        : base("Time")
    {
        SetSize(new(RingSize));
        _text = kit.Text("", TextStyles.Strong with { Size = 92 }, DiscSize);
        Add(
            _ring = kit.ProgressRing(
                RingSize,
                Palette.Green,
                kit.Icon(ControlPictures.Knob(DiscSize), DiscSize),
                _text
            )
        );
    }

    /// <summary>Shows a full ring with this number of seconds, before the countdown starts.</summary>
    public void Fill(float seconds)
    {
        _total = seconds;
        Show((int)seconds);
        _ring.FillFraction = 1;
    }

    /// <summary>Fills the empty ring again and counts up to the extra time that the player has earned.</summary>
    public void AnimateAddedTime(int addedSeconds, float duration)
    {
        _total = addedSeconds;
        _ring.FillTo(1, duration);
        var shown = 0;
        Tweens
            .FromTo(0, addedSeconds, duration, value =>
            {
                if ((int)value == shown)
                    return;
                Show(shown = (int)value);
                Feedback.Play("TR_Countdown_Tick");
            })
            .Ease(Ease.Linear)
            .WithTarget(this);
        this.PunchScale(BumpScale, duration);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _bonusGame.Get().OnTimerTick += UpdateText;
    }

    protected override void OnDisabled()
    {
        if (_bonusGame.TryGet() is { } bonusGame)
            bonusGame.OnTimerTick -= UpdateText;
        base.OnDisabled();
    }

    void UpdateText(int remaining, bool isAdded)
    {
        Show(remaining);
        _total = Math.Max(_total, remaining);
        _ring.FillTo(remaining / _total, isAdded ? BumpSeconds : 1);
        Tweens.Kill(this, complete: true);
        this.PunchScale(BumpScale, BumpSeconds);
        if (isAdded)
            return;
        Feedback.Play("TR_Countdown_Tick");
        if (remaining <= WarningSeconds)
            Feedback.Play("Breaktime_Clock");
    }

    void Show(int seconds)
    {
        var isLate = seconds <= WarningSeconds;
        _text.Style = _text.Style with { Colour = isLate ? Palette.Danger : Palette.Ink };
        _ring.Colour = isLate ? Palette.Danger : Palette.Green;
        _text.Text =
            $"{seconds}<size=60%>{LocalizationManager.GetTranslation("Abbreviation_seconds")}</size>";
    }
}
