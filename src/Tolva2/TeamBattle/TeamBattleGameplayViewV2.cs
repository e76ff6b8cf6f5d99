using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.TeamBattle;

/// <summary>What lies over a team match.</summary>
public sealed class TeamBattleGameplayViewV2 : UIScreenView
{
    const float Margin = 36;
    const float GearSize = 84;

    Activable[] _parts = [];
    TeamBattleResultPanel _result = null!;

    public TeamBattleProgressViewV2 Progress { get; private set; } = null!;

    static TeamColor OurColour => TeamNames.ColourOf(TeamBattleController.Team);

    protected internal override Element Build(Kit kit)
    {
        var kills = GameplayKillCountView.Make(kit).At(TopRight, -Margin, -200);
        var minimap = GameplayMinimapView.Make(kit, opposite: Element.New<Element>("Corner"));
        _parts = [kills, minimap];
        var settings = kit.IconButton(
                "Settings",
                Icons.Gear,
                "#93A3CC",
                EventBus.FireSettingsClick,
                GearSize
            )
            .At(TopRight, -Margin, -300);
        var frame = Element.New<WindowFrame>("Frame");
        frame.Add(kills);
        frame.Add(minimap);
        frame.Add(settings);
        return kit.Layers(
            JoystickView.Make(kit),
            frame,
            Progress = TeamBattleProgressViewV2.Make(kit).At(Top, y: -Margin),
            _result = TeamBattleResultPanel.Make(kit)
        );
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        ServiceController.TryGet<HeaderView>()?.Hide();
        Progress.Initialize(OurColour);
        _result.Object.IsActive = false;
        foreach (var part in _parts)
            part.Activate();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        foreach (var part in _parts)
            part.Deactivate();
        base.Close(useTransition, transitionParams);
    }

    public void ShowResult(bool isWin) =>
        _result.Show(isWin ? OurColour : OurColour.Opposite(), isWin);
}
