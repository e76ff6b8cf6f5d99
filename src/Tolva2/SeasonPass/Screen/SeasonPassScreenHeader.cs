using System.Globalization;
using Tolva2.Audio;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>
/// Header of the season screen. It shows the season's name, the time left, the progress to the next milestone, and the best reward
/// of the season. After the season, it says how far the player came, unless they have not reached the first milestone.
/// </summary>
public sealed class SeasonPassScreenHeader : StackPanel
{
    const float HeaderWidth = 984;
    const float FillSeconds = 0.6f;
    const int MaxFlyingShells = 50;

    readonly Image _background;
    readonly Label _name;
    readonly PillLabel _time;
    readonly Element _helpButton;
    readonly Element _gauge;
    readonly Image _shell;
    readonly ProgressBar _bar;
    readonly PillLabel _milestone;
    readonly Image _mainPrize;
    readonly Label _endText;

    /// <summary>The milestone at the end of the progress bar. During an animation, the player may already be further.</summary>
    int _shownMilestone;
    int _shownGoal;

    /// <summary>Makes an empty header. Call <see cref="Show"/> to fill it.</summary>
    /// <param name="onHelpClick">Callback that opens the tutorial about the season.</param>
    public SeasonPassScreenHeader(UiKit kit, Action onHelpClick)
        : base("Season")
    {
        ResizesToChildren = (false, false);
        SetSize(new(HeaderWidth, 320));
        (Spacing, Padding) = (20, 36);
        _background = this.AddBackground(ControlPictures.Panel(Colour.White, 0));
        var name = TextStyles.Headline with { Size = 92, Align = TextAlign.Start };
        var title = kit.Row(
                _name = kit.Text("", name, 100, 120),
                _time = kit.TimePill(),
                _helpButton = new RaisedButton(
                    "Explain",
                    new(84),
                    Palette.PlayerBlue,
                    onHelpClick
                ).With(kit.PlainText("?", TextStyles.Strong with { Size = 54 }))
            )
            .FollowTextDirection();
        title.ResizesToChildren = (false, true);
        title.Width = HeaderWidth - 2 * Padding.Left;
        _name.FillsRemainingSpace = true;
        Add(title);
        Add(
            _gauge = kit.Row(
                _shell = kit.Icon(Icons.Star, 112),
                _bar = kit.ProgressBar("Shells", Palette.Gold, 500, 72),
                _milestone = kit.PillLabel("", Palette.Ink),
                _mainPrize = kit.Icon(Icons.Gift, 112)
            )
        );
        Add(_endText = kit.Text("", TextStyles.Headline with { Size = 64 }, title.Width, 112));
    }

    /// <summary>Shows the season and the player's current progress, without animation.</summary>
    public void Show(SeasonPassManager pass)
    {
        var look = SeasonViewConfig.ViewConfigForSeason(pass.Season);
        _background.Picture = look.Background;
        _shell.Picture = look.CurrencyIcon;
        _name.Text = GetSeasonName(pass.Season);
        _mainPrize.Picture = UiKit.GetCurrencyIcon(
            pass.Road.GetMainReward(pass.Season).CurrencyReward
        );
        foreach (var part in (ReadOnlySpan<Element>)[_gauge, _time, _helpButton])
            part.Object.IsActive = !pass.PendingSeasonEnding;
        _endText.Object.IsActive = pass is { PendingSeasonEnding: true, NextMilestone: > 1 };
        LocalizationParametersController.SetParameter("STEP", $"{pass.NextMilestone - 1}");
        _endText.Text = LocalizationManager.GetTranslation("SeasonPass/step_reached");
        _time.StartCountdown(pass.CurrentSeasonEnd);
        Tweens.Kill(_bar);
        ShowNextMilestone(pass);
        _bar.SetFillFraction(pass.NextMilestoneFraction);
    }

    /// <summary>Hides the button that opens the tutorial. <see cref="Show"/> shows it again.</summary>
    public void HideHelpButton() => _helpButton.Object.IsActive = false;

    /// <summary>Makes shells fly from a claimed mission to the progress bar, and then fills the bar.</summary>
    public void Receive(int shellCount, Element source, SeasonPassManager pass, float delay = 0) =>
        FlyingPictures.SendBurst(
            _shell.Picture!,
            Math.Min(shellCount, MaxFlyingShells),
            source.Position,
            _shell,
            arrival =>
            {
                Feedback.Play("Coin_Counter");
                Feedback.Play(HapticGroups.Currency);
                Tweens.Kill(_shell, complete: true);
                _ = _shell.PunchScale(0.25f, seconds: 0.2f).On(TimeSource.Unscaled);
                if (arrival.IsFirst)
                    Follow(pass);
            },
            delay
        );

    /// <summary>
    /// Fills the progress bar up to the player's progress. If the player has reached a milestone, the bar first fills up to its
    /// end and then starts again at 0.
    /// </summary>
    public void Follow(SeasonPassManager pass)
    {
        if (pass.NextMilestone == _shownMilestone)
        {
            ShowNextMilestone(pass);
            _bar.FillTo(pass.NextMilestoneFraction, FillSeconds);
            return;
        }
        _bar.Label.Text = $"{_shownGoal}/{_shownGoal}";
        _bar.FillTo(1, FillSeconds)
            .OnComplete(() =>
            {
                _bar.SetFillFraction(0);
                ShowNextMilestone(pass);
                _milestone.PopIn();
                Feedback.Play("Checkmark");
                _bar.FillTo(pass.NextMilestoneFraction, FillSeconds);
            });
    }

    internal static string GetSeasonName(Season season) =>
        LocalizationManager.GetTranslation(
            string.Create(CultureInfo.InvariantCulture, $"SeasonPass/season_{season.Index:00}")
        );

    void ShowNextMilestone(SeasonPassManager pass)
    {
        (_shownMilestone, _shownGoal) = (pass.NextMilestone, pass.NextMilestoneGoal);
        _milestone.Label.Text = $"{pass.NextMilestone}";
        _bar.Label.Text = $"{pass.CurrencyCount}/{pass.NextMilestoneGoal}";
    }
}
