using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.TeamBattle;

/// <summary>Screen of the team battle event. The player chooses a team here, and later sees the scores and the prize.</summary>
public sealed class TeamBattleScreenViewV2 : UIScreenView
{
    readonly TeamBattleChooseTeamPanelV2 _choice;
    readonly TeamBattleMainPanelV2 _main;
    readonly TeamBattleVictoryPanel _victory;
    readonly Element _backButton;

    public TeamBattleScreenViewV2()
    {
        var kit = new UiKit();
        var sea = new TeamSea();
        SetContent(
            kit.Layers(
                sea,
                _choice = new TeamBattleChooseTeamPanelV2(kit, sea, JoinTeam),
                _main = new TeamBattleMainPanelV2(kit, sea),
                _victory = new TeamBattleVictoryPanel(kit, GoBack),
                _backButton = kit.BackButton(GoBack, bottomOffset: new(0, 60))
            )
        );
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        ServiceController.Get<HeaderView>().Hide();
        _choice.Object.IsActive = _main.Object.IsActive = _victory.Object.IsActive = false;
        _backButton.Object.IsActive = !TeamBattleController.IsPrizeDue;
        if (TeamBattleController.IsPrizeDue)
            _victory.Show();
        else if (TeamBattleController.Team == 0)
            _choice.Show();
        else
            _main.Show();
    }

    /// <summary>Closes the screen. If a prize is due, it is collected and shown first.</summary>
    public override void GoBack()
    {
        if (!_victory.Redeem())
            base.GoBack();
    }

    void SwitchToMainPanel()
    {
        _choice.Object.IsActive = false;
        _main.Show();
    }

    void JoinTeam(int team)
    {
        TeamBattleController.JoinTeam(team);
        _choice.PlayJoinAnimation(SwitchToMainPanel);
    }
}
