using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.TeamBattle;

/// <summary>The scores as one plain bar, and what the winners get.</summary>
public sealed class TeamBattleMainPanel : Element
{
    const float BarWidth = 960;
    const float FarewellSeconds = 1;

    readonly CachedService<TeamBattleController> _battle = new();

    Action _leave = null!;
    Label _scores = null!;
    Label _time = null!;
    Bar _bar = null!;
    RewardView _reward = null!;
    PressButton _go = null!;

    public static TeamBattleMainPanel Make(Kit kit, Action leave)
    {
        var panel = New<TeamBattleMainPanel>("Scores");
        panel._leave = leave;
        panel.Stretch();
        panel.Add(kit.Headline("TeamBattle").On(Middle, y: 640));
        panel.Add(panel._time = kit.Plain("", Lettering.Figures, 500).On(Middle, y: 530));
        panel.Add(panel._scores = kit.Plain("", Lettering.Figures, BarWidth).On(Middle, y: 360));
        panel.Add(panel._bar = kit.Bar("Score", Palette.You, BarWidth, 110).On(Middle, y: 250));
        panel.Add(panel._reward = RewardView.Make(kit, 260).On(Middle, y: -10));
        panel.Add(
            panel._go = kit.Button("Play", Palette.Go, panel.Go, 560, 180).On(Middle, y: -400)
        );
        return panel;
    }

    public void Show()
    {
        Object.IsActive = _go.IsInteractive = true;
        var (battle, ours) = (_battle.Get(), _battle.Get().OurColour);
        var data = battle.GenerateTeamBattleData();
        _scores.Text =
            $"{TeamNames.Of(ours)} {data.OurScore} : {data.TheirScore} {TeamNames.Of(ours.Opposite())}";
        _time.Text = TextFormatHelper.TimeSpanToString(battle.MissingTime);
        _bar.SetColour(ours.Colour());
        _bar.SetShare(data.OurShare);
        if (TeamBattlePrizes.Get() is [var prize, ..])
            _reward.Show(prize);
    }

    /// <summary>Into a match, or home with the prize.</summary>
    void Go()
    {
        if (TeamBattleController.Redeem() is not { } prizes)
        {
            TeamBattleController.Play();
            return;
        }
        _go.IsInteractive = false;
        _reward.EnableCheckMark(animate: true);
        Call.After(FarewellSeconds, () => prizes.OpenChests(_leave), Pace.Unscaled, owner: this);
    }
}
