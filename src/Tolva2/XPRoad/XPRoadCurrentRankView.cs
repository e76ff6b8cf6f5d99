using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.XPRoad;

/// <summary>
/// What ranks are, the player's own, and the way to the next step. Where there is room, the badge stands large above them.
/// </summary>
public sealed class XPRoadCurrentRankView : Element
{
    const float ViewHeight = 270;
    const float BadgeSize = 210;
    const float LargeBadgeSize = 640;
    const float LargeBadgeY = 260;
    const float PanelYBelowBadge = -290;

    const float TitleYAbovePanel = 282;
    const float TitleYAboveBadge = 680;

    /// <summary>The line stands above the panel, or below it where it stands below the badge.</summary>
    const float ExplanationDistanceToPanel = 186;

    /// <summary>Grown by more than that, it stands beside the road and not above it.</summary>
    const float MinScaleBesideRoad = 1.05f;

    float _width;
    Label _title = null!;
    Label _explanation = null!;
    StackPanel _panel = null!;
    Image _badge = null!;
    Image _largeBadge = null!;
    Label _rank = null!;
    ProgressBar _bar = null!;

    public static XPRoadCurrentRankView Make(UiKit kit, float width, Action showLeaderboard)
    {
        var head = New<XPRoadCurrentRankView>("Rank");
        head._width = width;
        head.Add(
            head._largeBadge = kit.Icon(Icons.Experience, LargeBadgeSize).On(Middle, y: LargeBadgeY)
        );
        head._panel = kit.HorizontalPanel(
            width,
            head._badge = kit.Icon(Icons.Experience, BadgeSize),
            kit.Column(
                head._rank = kit.Text("", TextStyles.Strong with { Size = 60 }, 480, 80),
                head._bar = kit.ProgressBar("Experience", Palette.Green, 480, 66)
                    .FollowTextDirection()
            ),
            kit.IconButton("Leaderboard", Icons.Crown, Palette.Amber, showLeaderboard, 150)
        );
        head.Add(head._panel.On(Middle));
        head.Add(head._title = kit.Headline("Ranks", width));
        head.Add(head._explanation = kit.Text("RanksExplained", TextStyles.Caption, width, 50));
        head.SetSize(new(width, ViewHeight));
        return head;
    }

    public void Show(XPRoadStepModel step)
    {
        _badge.Picture = _largeBadge.Picture = step.Rank.Icon;
        _rank.Text = step.Title;
    }

    /// <summary>After the last step there is nothing more to reach.</summary>
    public void ShowExperience(XPRoadModel model, int xp)
    {
        var step = model.GetStepAt(xp);
        var isLast = step == model.LastStep;
        _bar.SetFillFraction(isLast ? 1 : model.GetCurrentStepProgress(xp));
        _bar.Label.Text = isLast
            ? FormatNumber(xp)
            : $"{FormatNumber(xp)}/{FormatNumber(model.GetStepEndXp(step))}";

        static string FormatNumber(int number) => number.ToString("N0", Localization.NumberFormat);
    }

    protected override void OnResized()
    {
        if (_panel is null)
            return;
        var growth = Width / _width;
        var isBesideRoad = growth > MinScaleBesideRoad;
        _largeBadge.Object.IsActive = isBesideRoad;
        _badge.Object.IsActive = !isBesideRoad;
        _panel.SetSize(new(isBesideRoad ? _width - BadgeSize : _width, _panel.Height));
        _panel.Object.LocalScale = new(growth);
        _panel.AnchoredPosition = new(0, isBesideRoad ? PanelYBelowBadge : 0);
        _title.AnchoredPosition = new(0, isBesideRoad ? TitleYAboveBadge : TitleYAbovePanel);
        _explanation.AnchoredPosition = new(
            0,
            isBesideRoad
                ? PanelYBelowBadge - ExplanationDistanceToPanel * growth
                : ExplanationDistanceToPanel
        );
        _title.Object.LocalScale = _explanation.Object.LocalScale = new(growth);
    }
}
