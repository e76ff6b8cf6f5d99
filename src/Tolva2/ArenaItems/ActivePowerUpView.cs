using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>HUD icon of the player's active power-up, in a ring that empties as the time of the power-up runs out.</summary>
public sealed class ActivePowerUpView : Activable
{
    const float RingSize = 170;
    const float IconSize = 96;

    /// <summary>Number of seconds at the end of a power-up during which a ticking sound plays.</summary>
    const int TickingSeconds = 3;

    readonly CachedService<BonusManager> _bonuses = new();
    readonly CachedService<ZoneManager> _players = new();

    readonly ProgressRing _ring;
    readonly Image _icon;
    StateBonus? _shown;
    int _secondsLeft;

    public ActivePowerUpView(UiKit kit)
        : base("Active Power-Up")
    {
        SetSize(new(RingSize));
        _icon = kit.Icon(Icons.QuestionMark, IconSize);
        _ring = kit.ProgressRing(
            RingSize,
            Palette.Amber,
            kit.Icon(ControlPictures.Knob(RingSize * 0.8f), RingSize * 0.8f),
            _icon
        );
        Add(_ring);
        _ring.Object.IsActive = false;
    }

    /// <summary>Hides the ring at the start of a match. The last match may have ended while a power-up was active.</summary>
    public override void Activate()
    {
        _shown = null;
        _ring.Object.IsActive = false;
    }

    protected override void OnUpdate()
    {
        var bonus = _bonuses.Get().GetCurrentPowerup(_players.TryGet()?.MainPlayer);
        if (bonus != _shown)
            Show(bonus);
        if (bonus is null)
            return;
        _ring.FillFraction = bonus.TimeLeftFraction;
        PlayTickOnNewSecond((int)MathF.Ceiling(bonus.TimeLeft));
    }

    void Show(StateBonus? bonus)
    {
        _shown = bonus;
        _secondsLeft = int.MaxValue;
        if (bonus is null)
        {
            _ring.ShrinkAndHide();
            return;
        }
        _icon.Picture = bonus.Data.Icon;
        _ring.Colour = bonus.Data.Color;
        _ring.PopIn();
    }

    void PlayTickOnNewSecond(int secondsLeft)
    {
        if (secondsLeft == _secondsLeft)
            return;
        _secondsLeft = secondsLeft;
        if (secondsLeft > TickingSeconds)
            return;
        Feedback.Play("GM_Tick");
        _icon.PunchScale(0.25f, 0.3f).On(TimeSource.Unscaled);
    }
}
