using Tolva2.Ui;

namespace Tolva2.XPRoad;

/// <summary>Shows the player's rank, all of their experience, and the progress to the next step.</summary>
public sealed class XPRoadCurrentRankView : StackPanel
{
    const float BadgeSize = 180;
    const float TextWidth = 540;

    readonly Image _badge;
    readonly Label _rank;
    readonly Label _totalXp;
    readonly ProgressBar _bar;

    /// <summary>Name of the next step, to which the bar leads. Empty at the last step.</summary>
    readonly Label _nextStep;

    XPRoadStepModel _step = null!;

    public XPRoadCurrentRankView(UiKit kit, float width, Action showLeaderboard)
        : base("Rank")
    {
        var style = TextStyles.Strong with { Size = 60, Align = TextAlign.Start };
        var leaderboard = kit.IconButton(
            "Leaderboard",
            Icons.Crown,
            Palette.Amber,
            showLeaderboard,
            150
        );
        var nextStepStyle = TextStyles.BodyText with { Align = TextAlign.End };
        var totalAndNextStep = kit.Row(
                _totalXp = kit.PlainText("", TextStyles.Strong),
                kit.Icon(Icons.Experience, 44),
                _nextStep = kit.PlainText("", nextStepStyle, 100)
            )
            .FollowTextDirection();
        totalAndNextStep.ResizesToChildren = (false, true);
        totalAndNextStep.Width = TextWidth;
        totalAndNextStep.Spacing = 12;
        _nextStep.FillsRemainingSpace = true;
        var progress = kit.Column(
            _rank = kit.Text("", style, TextWidth, 80),
            _bar = kit.ProgressBar("Experience", Palette.Green, TextWidth, 58)
                .FollowTextDirection(),
            totalAndNextStep
        );
        progress.Spacing = 8;
        Add(
            kit.HorizontalPanel(
                width,
                _badge = kit.Icon(Icons.Experience, BadgeSize),
                progress,
                leaderboard
            )
        );
    }

    public void Show(XPRoadStepModel step)
    {
        _step = step;
        _badge.Picture = step.Rank.Icon;
        _rank.Text = step.Title;
    }

    /// <summary>
    /// Shows all experience of the player, as the home screen does, and the progress from the step on display to the next one. The
    /// bar stays full if the player has more experience, and at the last step.
    /// </summary>
    public void ShowExperience(XPRoadModel model, int xp)
    {
        var isLast = _step == model.LastStep;
        var xpToNextStep = model.GetStepEndXp(_step) - _step.TotalXpRequired;
        var earnedXp = Math.Clamp(xp - _step.TotalXpRequired, 0, xpToNextStep);
        _totalXp.Text = FormatNumber(xp);
        _nextStep.Text = isLast ? "" : model.Steps[_step.Index + 1].Title;
        _bar.SetFillFraction(isLast ? 1 : (float)earnedXp / xpToNextStep);
        _bar.Label.Text = isLast
            ? FormatNumber(xp)
            : $"{FormatNumber(earnedXp)}/{FormatNumber(xpToNextStep)}";

        static string FormatNumber(int number) => number.ToString("N0", Localization.NumberFormat);
    }
}
