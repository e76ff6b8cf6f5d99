using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.TeamBattle;

/// <summary>The first layout of the team battle event's screen. Only testers can open it, to compare both layouts.</summary>
public sealed class TeamBattleScreenView : UIScreenView
{
    readonly TeamBattleChooseTeamPanel _choice;
    readonly TeamBattleMainPanel _main;

    public TeamBattleScreenView()
    {
        var kit = new UiKit();
        SetContent(
            kit.Layers(
                new LightRaysBackground("Rays"),
                _choice = new TeamBattleChooseTeamPanel(kit, SwitchToMainPanel),
                _main = new TeamBattleMainPanel(kit, GoBack),
                kit.BackButton(GoBack, bottomOffset: new(0, 60))
            )
        );
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        ServiceController.Get<HeaderView>().Hide();
        _main.Object.IsActive = _choice.Object.IsActive = false;
        if (TeamBattleController.Team == 0)
            _choice.Show();
        else
            SwitchToMainPanel();
    }

    void SwitchToMainPanel()
    {
        _choice.Object.IsActive = false;
        _main.Show();
    }
}
