using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.XPRoad;

/// <summary>
/// Shows the player's rank, the progress to the next step and a line about ranks. In a wide window, there is also a large badge.
/// </summary>
public sealed class XPRoadCurrentRankView : Element
{
    const float ViewHeight = 270;
    const float BadgeSize = 180;

    /// <summary>Width of the bar at the last step, after which there is no name of a next step beside the bar.</summary>
    const float LastBarWidth = 546;
    const float BarWidth = 360;
    const float BarHeight = 58;

    /// <summary>With this width, the row with the rank is as wide as the row with the bar.</summary>
    const float RankWidth = 330;
    const float CornerRadius = 40;

    /// <summary>How much lighter than the colour of the rank the panel is.</summary>
    const float PanelPaleness = 0.4f;
    const float LargeBadgeSize = 700;
    const float LargeBadgeY = 255;

    /// <summary>Size of the light rays behind the large badge, compared with the badge.</summary>
    const float RaysScale = 1.7f;
    const float PanelYBelowBadge = -330;

    const float TitleYAbovePanel = 282;
    const float TitleYAboveBadge = 710;

    /// <summary>
    /// Distance from the panel to the text that explains ranks: above it in a tall window, below it in a wide one.
    /// </summary>
    const float ExplanationDistanceToPanel = 186;

    /// <summary>Height of one line of that text. Beside the road, it has two lines.</summary>
    const float ExplanationHeight = 50;

    /// <summary>If this view is scaled by more than this, the window is wide, and the view is beside the road.</summary>
    const float MinScaleBesideRoad = 1.05f;

    readonly float _width;
    readonly Label _title;
    readonly Label _explanation;
    readonly StackPanel _panel;
    readonly Image _background;
    readonly Image _badge;
    readonly Image _rays;
    readonly Image _largeBadge;
    readonly Label _rank;
    readonly Label _totalXp;
    readonly ProgressBar _bar;

    /// <summary>Name of the next step, to which the bar leads.</summary>
    readonly Label _nextStep;

    XPRoadStepModel _step = null!;

    /// <summary>
    /// Experience that the player has just earned, and that <see cref="ShowExperience"/> will count soon. Until this is 0 again, it
    /// is shown in place of all experience.
    /// </summary>
    public int ExperienceOnTheWay { get; set; }

    public XPRoadCurrentRankView(UiKit kit, float width, Action showLeaderboard)
        : base("Rank")
    {
        _width = width;
        Add(
            _rays = kit.Icon(ControlPictures.LightRays, LargeBadgeSize * RaysScale)
                .On(Middle, y: LargeBadgeY)
        );
        Add(_largeBadge = kit.Icon(Icons.Experience, LargeBadgeSize).On(Middle, y: LargeBadgeY));
        _rank = kit.Text(
            "",
            TextStyles.Strong with
            {
                Size = 60,
                Align = TextAlign.Start,
            },
            RankWidth,
            80
        );
        _totalXp = kit.PlainText("", TextStyles.Strong with { Size = 42 }, 124);
        _bar = kit.ProgressBar("Experience", Palette.Green, BarWidth, BarHeight)
            .FollowTextDirection();
        _nextStep = kit.PlainText(
            "",
            TextStyles.BodyText with
            {
                Size = 32,
                Align = TextAlign.Start,
            },
            156
        );
        _panel = kit.HorizontalPanel(
            width,
            _badge = kit.Icon(Icons.Experience, BadgeSize),
            ArrangeRankAndProgress(kit),
            MakeLeaderboardButton(kit, showLeaderboard)
        );
        _background = _panel.AddBackground(ControlPictures.Panel(Colour.White, CornerRadius));
        _background.Object.SiblingIndex = 1; // in front of the white panel
        Add(_panel.On(Middle));
        Add(_title = kit.Headline("Ranks", width));
        Add(
            _explanation = kit.Text(
                "RanksExplained",
                TextStyles.Caption with
                {
                    Wraps = true,
                },
                width,
                ExplanationHeight
            )
        );
        SetSize(new(width, ViewHeight));
    }

    /// <summary>Puts the rank and all experience in one row, and the progress to the next step below them.</summary>
    StackPanel ArrangeRankAndProgress(UiKit kit)
    {
        var total = kit.Row(_totalXp, kit.Icon(Icons.Experience, 50));
        total.Spacing = 12;
        return kit.Column(
            kit.Row(_rank, total).FollowTextDirection(),
            kit.Row(_bar, _nextStep).FollowTextDirection()
        );
    }

    static Element MakeLeaderboardButton(UiKit kit, Action onClick)
    {
        var button = kit.IconButton("Leaderboard", Icons.Crown, Palette.Amber, onClick, 150);
        // On the lower edge, the label leaves the points of the crown free.
        kit.AddTopEdgeLabel(button, "Top100", Palette.Ink).On(Bottom, y: 6);
        return button;
    }

    public void Show(XPRoadStepModel step)
    {
        _step = step;
        _badge.Picture = _largeBadge.Picture = step.Rank.Icon;
        _rank.Text = step.Title;
        _background.Picture = ControlPictures.ThickPanel(
            step.Rank.Colour.Lighter(PanelPaleness),
            CornerRadius
        );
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
        _totalXp.Text =
            ExperienceOnTheWay > 0 ? $"+{FormatNumber(ExperienceOnTheWay)}" : FormatNumber(xp);
        _nextStep.Object.IsActive = !isLast;
        if (!isLast)
            _nextStep.Text = model.Steps[_step.Index + 1].Title;
        _bar.SetSize(new(isLast ? LastBarWidth : BarWidth, BarHeight));
        _bar.SetFillFraction(isLast ? 1 : (float)earnedXp / xpToNextStep);
        _bar.Label.Text = isLast
            ? FormatNumber(xp)
            : $"{FormatNumber(earnedXp)}/{FormatNumber(xpToNextStep)}";

        static string FormatNumber(int number) => number.ToString("N0", Localization.NumberFormat);
    }

    protected override void OnResized()
    {
        if (_panel is null)
            return;
        var scale = Width / _width;
        var isBesideRoad = scale > MinScaleBesideRoad;
        _rays.Object.IsActive = _largeBadge.Object.IsActive = isBesideRoad;
        _badge.Object.IsActive = !isBesideRoad;
        _panel.SetSize(new(isBesideRoad ? _width - BadgeSize : _width, _panel.Height));
        _panel.Object.LocalScale = new(scale);
        _panel.AnchoredPosition = new(0, isBesideRoad ? PanelYBelowBadge : 0);
        _title.AnchoredPosition = new(0, isBesideRoad ? TitleYAboveBadge : TitleYAbovePanel);
        _explanation.SetSize(
            isBesideRoad ? new(_panel.Width, 2 * ExplanationHeight) : new(_width, ExplanationHeight)
        );
        _explanation.AnchoredPosition = new(
            0,
            isBesideRoad
                ? PanelYBelowBadge - ExplanationDistanceToPanel * scale
                : ExplanationDistanceToPanel
        );
        _title.Object.LocalScale = _explanation.Object.LocalScale = new(scale);
    }
}
