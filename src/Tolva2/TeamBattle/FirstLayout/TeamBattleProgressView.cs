using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Both teams face to face: what they have of the arena, and how many of them are left.</summary>
public class TeamBattleProgressView : Element
{
    const float BarWidth = 400;
    const float BarHeight = 74;
    const float CountSize = 96;
    const float ShareSize = 46;
    const float FillSeconds = 0.2f;

    /// <summary>Half of the arena wins, so that is where a bar is full.</summary>
    const int PercentToWin = 50;

    Side _ours = null!;
    Side _theirs = null!;

    protected virtual Picture BadgeOf(TeamColor team) =>
        Picture.GetOrMake($"Count of {team}", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Circle(50, 50, 48), team.Colour().Darker(0.3f));
            drawing.Fill(Shape.Circle(50, 48, 42), team.Colour());
        });

    public static T Make<T>(Kit kit)
        where T : TeamBattleProgressView, new()
    {
        var view = New<T>("Team Progress");
        view.Fill(kit);
        return view;
    }

    public void Initialize(TeamColor ours)
    {
        _ours.Begin(ours, BadgeOf(ours));
        _theirs.Begin(ours.Opposite(), BadgeOf(ours.Opposite()));
    }

    /// <param name="percentage">1 for half of the arena.</param>
    public void SetPercentage(float percentage, bool isOurTeam) =>
        (isOurTeam ? _ours : _theirs).Show(percentage);

    public void SetPlayerCount(int count, bool isOurTeam, bool animate) =>
        (isOurTeam ? _ours : _theirs).Count(count, animate);

    protected virtual void Fill(Kit kit)
    {
        SetSize(new((BarWidth + CountSize) * 2, CountSize));
        _ours = new(this, kit, isOurs: true);
        _theirs = new(this, kit, isOurs: false);
    }

    sealed class Side
    {
        readonly ProgressBar _bar;
        readonly Label _share;
        readonly Image _circle;
        readonly Label _count;

        public Side(Element view, Kit kit, bool isOurs)
        {
            var sign = isOurs ? -1 : 1;
            var place = new Vector2(isOurs ? 0 : 1, 0.5f);
            view.Add(
                _bar = kit.ProgressBar("Land", Palette.PlayerBlue, BarWidth, BarHeight)
                    .On(Middle, sign * BarWidth / 2)
            );
            // They meet in the middle.
            _bar.Object.LocalScale = new(-sign, 1, 1);
            view.Add(
                _share = kit.PlainText("0%", TextStyles.On(Palette.PlayerBlue, ShareSize), 200)
                    .On(Middle, sign * (BarWidth / 2 + 20), 2)
            );
            view.Add(_circle = kit.Icon(ControlPictures.Badge, CountSize).At(place));
            _circle.Add(
                _count = kit.PlainText("", TextStyles.Numbers with { Size = 52 }, CountSize)
            );
        }

        public void Begin(TeamColor team, Picture badge)
        {
            _bar.SetFillColour(team.Colour());
            _bar.SetFillFraction(0);
            _share.Style = TextStyles.On(team.Colour(), ShareSize);
            _circle.Picture = badge;
            _share.Text = "0%";
        }

        public void Show(float percentage)
        {
            _bar.FillTo(percentage, FillSeconds);
            var text = $"{Maths.Round(percentage * PercentToWin)}%";
            if (_share.Text == text)
                return;
            _share.Text = text;
            _share.PunchScale(0.2f, FillSeconds).On(TimeSource.Unscaled);
        }

        public void Count(int count, bool animate)
        {
            _count.Text = $"{count}";
            if (animate)
                _circle.PunchScale(0.4f, 0.3f).On(TimeSource.Unscaled);
        }
    }
}
