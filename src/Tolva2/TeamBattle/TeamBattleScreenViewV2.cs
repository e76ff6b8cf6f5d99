using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.TeamBattle;

/// <summary>Screen of the team battle event. The player chooses a team here, and later sees the scores and the prize.</summary>
public sealed class TeamBattleScreenViewV2 : UIScreenView
{
    readonly TeamBattleChooseTeamPanelV2 _choice;
    readonly TeamBattleMainPanelV2 _main;
    readonly Element _backButton;

    public TeamBattleScreenViewV2()
    {
        var kit = new UiKit();
        SetContent(
            kit.Layers(
                new BoatSea(),
                _choice = new TeamBattleChooseTeamPanelV2(kit, JoinTeam),
                _main = new TeamBattleMainPanelV2(kit, GoBack),
                _backButton = kit.BackButton(GoBack, bottomOffset: new(0, 60))
            )
        );
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        ServiceController.Get<HeaderView>().Hide();
        if (TeamBattleController.Team == 0)
            SwitchToTeamChoice();
        else
            SwitchToMainPanel();
    }

    /// <summary>Closes the screen. If a prize is due, it is collected and shown first.</summary>
    public override void GoBack()
    {
        if (!_main.Redeem())
            base.GoBack();
    }

    void SwitchToTeamChoice()
    {
        _backButton.Object.IsActive = true;
        _main.Object.IsActive = false;
        _choice.Show();
    }

    void SwitchToMainPanel()
    {
        _choice.Object.IsActive = false;
        _backButton.Object.IsActive = !TeamBattleController.IsPrizeDue;
        _main.Show();
    }

    void JoinTeam(int team)
    {
        TeamBattleController.JoinTeam(team);
        _choice.PlayJoinAnimation(SwitchToMainPanel);
    }
}
