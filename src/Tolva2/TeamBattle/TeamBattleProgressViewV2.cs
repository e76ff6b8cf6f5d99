using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.TeamBattle;

/// <summary>Both teams face to face: what they have of the arena, and how many of them are left.</summary>
public sealed class TeamBattleProgressViewV2 : Element
{
    const float BarWidth = 400;
    const float BarHeight = 74;
    const float CountSize = 96;
    const float CrownSize = 130;
    const float FillSeconds = 0.2f;

    /// <summary>Half of the arena wins, so that is where a bar is full.</summary>
    const int PercentToWin = 50;

    Side _ours = null!;
    Side _theirs = null!;

    public static TeamBattleProgressViewV2 Make(Kit kit)
    {
        var view = New<TeamBattleProgressViewV2>("Team Progress");
        view.SetSize(new((BarWidth + CountSize) * 2, CrownSize));
        view._ours = new(view, kit, isOurs: true);
        view._theirs = new(view, kit, isOurs: false);
        view.Add(kit.Icon(Icons.Crown, CrownSize).At(Middle));
        return view;
    }

    public void Initialize(TeamColor ours)
    {
        _ours.Begin(ours);
        _theirs.Begin(ours.Opposite());
    }

    /// <param name="percentage">1 for half of the arena.</param>
    public void SetPercentage(float percentage, bool isOurTeam) =>
        (isOurTeam ? _ours : _theirs).Show(percentage);

    public void SetPlayerCount(int count, bool isOurTeam, bool animate) =>
        (isOurTeam ? _ours : _theirs).Count(count, animate);

    sealed class Side
    {
        readonly Bar _bar;
        readonly Label _share;
        readonly Image _circle;
        readonly Label _count;

        public Side(Element view, Kit kit, bool isOurs)
        {
            var sign = isOurs ? -1 : 1;
            var place = new Vector2(isOurs ? 0 : 1, 0.5f);
            view.Add(
                _bar = kit.Bar("Land", Palette.You, BarWidth, BarHeight)
                    .On(Middle, sign * BarWidth / 2)
            );
            // They meet in the middle.
            _bar.Object.LocalScale = new(-sign, 1, 1);
            view.Add(
                _share = kit.Plain("0%", Lettering.Strong with { Size = 46 }, 200)
                    .On(Middle, sign * (BarWidth / 2 + 20), 2)
            );
            view.Add(_circle = kit.Icon(Surface.Badge, CountSize).At(place));
            _circle.Add(_count = kit.Plain("", Lettering.Figures with { Size = 52 }, CountSize));
        }

        public void Begin(TeamColor team)
        {
            _bar.SetColour(team.Colour());
            _bar.SetShare(0);
            _circle.Picture = TeamBadgeView.Shield(team);
            _share.Text = "0%";
        }

        public void Show(float percentage)
        {
            _bar.FillTo(percentage, FillSeconds);
            var text = $"{Maths.Round(percentage * PercentToWin)}%";
            if (_share.Text == text)
                return;
            _share.Text = text;
            _share.Punch(0.2f, FillSeconds).On(Pace.Unscaled);
        }

        public void Count(int count, bool animate)
        {
            _count.Text = $"{count}";
            if (animate)
                _circle.Punch(0.4f, 0.3f).On(Pace.Unscaled);
        }
    }
}
