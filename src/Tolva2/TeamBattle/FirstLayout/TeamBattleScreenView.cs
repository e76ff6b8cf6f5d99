using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.TeamBattle;

/// <summary>
/// Screen of the team battle event in its first layout, which only testers can open. The player chooses a team here, and later
/// sees the scores and the prize.
/// </summary>
public class TeamBattleScreenView : UIScreenView
{
    readonly TeamBattleChooseTeamPanel _choice;
    readonly TeamBattleMainPanel _main;
    readonly ThemedBackground _background = new();
    readonly Element _backButton;

    public TeamBattleScreenView()
        : this(new(new()), new(new())) { }

    protected TeamBattleScreenView(TeamBattleChooseTeamPanel choice, TeamBattleMainPanel main)
    {
        var kit = new UiKit();
        (_choice, _main) = (choice, main);
        _choice.TeamJoined += SwitchToMainPanel;
        _main.PrizeShown += GoBack;
        _backButton = kit.BackButton(GoBack, bottomOffset: new(0, 60));
        SetContent(kit.Layers(_background, choice, main, _backButton));
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        ServiceController.Get<HeaderView>().Hide();
        _background.Theme = ScreenTheme.Water;
        _main.Object.IsActive = _choice.Object.IsActive = false;
        _backButton.Object.IsActive = !TeamBattleController.IsPrizeDue;
        if (TeamBattleController.Team == 0)
            _choice.Show();
        else
            SwitchToMainPanel();
    }

    /// <summary>Closes the screen. If a prize is due, it is collected and shown first.</summary>
    public override void GoBack()
    {
        if (!_main.Redeem())
            base.GoBack();
    }

    void SwitchToMainPanel()
    {
        var team = TeamNames.GetTeamColor(TeamBattleController.Team);
        _background.Theme = ScreenTheme.Make(team.GetColour());
        _choice.Object.IsActive = false;
        _main.Show();
    }
}
