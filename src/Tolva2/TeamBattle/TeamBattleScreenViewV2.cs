using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.TeamBattle;

/// <summary>Red or blue? Then how the two stand, the way into a match, and at the end the prize.</summary>
public sealed class TeamBattleScreenViewV2 : UIScreenView
{
    readonly CachedService<TeamBattleController> _battle = new();

    RaysBackground _rays = null!;
    TeamBattleChooseTeamPanelV2 _choice = null!;
    TeamBattleMainPanelV2 _main = null!;
    Element _home = null!;

    protected internal override Element Build(Kit kit) =>
        kit.Layers(
            _rays = Element.New<RaysBackground>("Rays"),
            _choice = TeamBattleChooseTeamPanelV2.Make(kit, Join),
            _main = TeamBattleMainPanelV2.Make(kit, GoBack),
            _home = kit.BackButton(GoBack, bottomOffset: new(0, 60))
        );

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        ServiceController.TryGet<HeaderView>()?.Hide();
        if (TeamBattleController.Team == 0)
            ShowChoice();
        else
            ShowMain();
    }

    /// <summary>Nobody leaves without the prize that waits.</summary>
    public override void GoBack()
    {
        if (!_main.Redeem())
            base.GoBack();
    }

    void ShowChoice()
    {
        _home.Object.IsActive = true;
        (_rays.CentreColour, _rays.BottomColour) = ("#8E7BE6", "#3D2F8C");
        _main.Object.IsActive = false;
        _choice.Show();
    }

    void ShowMain()
    {
        var colour = _battle.Get().OurColour.Colour();
        (_rays.CentreColour, _rays.BottomColour) = (colour, colour.Darker(0.55f));
        _choice.Object.IsActive = false;
        _home.Object.IsActive = !TeamBattleController.IsPrizeDue;
        _main.Show();
    }

    void Join(int team)
    {
        TeamBattleController.Join(team);
        _choice.ShowJoining(ShowMain);
    }
}
