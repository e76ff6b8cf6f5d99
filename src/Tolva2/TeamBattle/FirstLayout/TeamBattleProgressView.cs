using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Shows how much of the arena each team owns, and how many of its characters are alive.</summary>
public class TeamBattleProgressView : Element
{
    const float BarWidth = 400;
    const float BarHeight = 74;
    const float BadgeSize = 96;
    const float FillSeconds = 0.2f;

    /// <summary>Share of the arena with which a team wins, in percent. The bar of the team is then full.</summary>
    const int PercentToWin = 50;

    static readonly TextStyle ShareStyle = TextStyles.Strong with { Size = 46 };

    readonly TeamProgressElements _ours;
    readonly TeamProgressElements _theirs;

    public TeamBattleProgressView(UiKit kit)
        : base("Team Progress")
    {
        SetSize(new((BarWidth + BadgeSize) * 2, BadgeSize));
        _ours = new(this, kit, isOurs: true);
        _theirs = new(this, kit, isOurs: false);
    }

    static Picture GetBadge(TeamColor team) =>
        Picture.GetOrMake($"Count of {team}", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Circle(50, 50, 48), team.GetColour().Darker(0.3f));
            drawing.Fill(Shape.Circle(50, 48, 42), team.GetColour());
        });

    public void Initialize(TeamColor ours)
    {
        _ours.SetTeam(ours, GetBadge(ours));
        _theirs.SetTeam(ours.Opposite(), GetBadge(ours.Opposite()));
    }

    /// <summary>Shows how much land a team owns.</summary>
    /// <param name="shareOfHalfArena">Land of the team: 1 is half of the arena.</param>
    public void SetPercentage(float shareOfHalfArena, bool isOurTeam) =>
        (isOurTeam ? _ours : _theirs).Show(shareOfHalfArena);

    public void SetPlayerCount(int count, bool isOurTeam, bool animate) =>
        (isOurTeam ? _ours : _theirs).Count(count, animate);

    sealed class TeamProgressElements
    {
        readonly ProgressBar _bar;
        readonly Image _circle;
        readonly Label _count;

        public TeamProgressElements(Element view, UiKit kit, bool isOurs)
        {
            var sign = isOurs ? -1 : 1;
            var place = new Vector2(isOurs ? 0 : 1, 0.5f);
            view.Add(
                _bar = kit.ProgressBar("Land", Palette.PlayerBlue, BarWidth, BarHeight)
                    .On(Middle, sign * BarWidth / 2)
            );
            // The bar of the opponents is mirrored, but not its text, so that both bars grow towards the middle.
            _bar.Object.LocalScale = new(-sign, 1, 1);
            _bar.Label.Style = ShareStyle;
            _bar.Label.Object.LocalScale = _bar.Object.LocalScale;
            view.Add(_circle = kit.Icon(ControlPictures.Badge, BadgeSize).At(place));
            _circle.Add(
                _count = kit.PlainText("", TextStyles.Numbers with { Size = 52 }, BadgeSize)
            );
        }

        public void SetTeam(TeamColor team, Picture badge)
        {
            _bar.SetFillColour(team.GetColour());
            _bar.SetFillFraction(0);
            _circle.Picture = badge;
            _bar.Label.Text = "0%";
        }

        public void Show(float shareOfHalfArena)
        {
            _bar.FillTo(shareOfHalfArena, FillSeconds);
            var text = $"{Maths.Round(shareOfHalfArena * PercentToWin)}%";
            if (_bar.Label.Text == text)
                return;
            _bar.Label.Text = text;
            _bar.Label.PunchScale(0.2f, FillSeconds).On(TimeSource.Unscaled);
        }

        public void Count(int count, bool animate)
        {
            _count.Text = $"{count}";
            if (animate)
                _circle.PunchScale(0.4f, 0.3f).On(TimeSource.Unscaled);
        }
    }
}
