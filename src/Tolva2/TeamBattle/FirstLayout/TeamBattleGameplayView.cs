using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>HUD of a team battle in its first layout, which announces the winners by a line of text.</summary>
public class TeamBattleGameplayView : UIScreenView
{
    const float Margin = 36;
    const float BarHeight = 164;
    const float WinReasonY = -338;
    const float WinReasonDelay = 0.6f;
    const float MaxResultScale = 1.3f;

    readonly Activable[] _hudViews;
    readonly GameplayKillCountView _kills;
    readonly TeamBattleResultView _result;

    /// <summary>Explains that the other team is dead, as the winners may own less land.</summary>
    readonly Label _winReason;

    public TeamBattleGameplayView()
        : this(new(new()), new(new())) { }

    protected TeamBattleGameplayView(TeamBattleProgressView progress, TeamBattleResultView result)
    {
        var kit = new UiKit();
        Progress = progress.At(Top, y: -Margin);
        _result = result;
        _kills = new GameplayKillCountView(kit).At(TopRight, -Margin, -BarHeight - Margin);
        var minimap = new GameplayMinimapView(kit);
        _hudViews = [_kills, minimap];
        var settings = kit.SettingsButton().At(TopRight, -Margin, -BarHeight - Margin - 88);
        var hud = kit.Layers(
            new JoystickView(kit),
            WindowEdgeFrame.MakeForMatch(BarHeight, _kills, minimap, settings),
            kit.ScalingLayers(WideWindowScaler.MaxScaleInMatch, Top, progress),
            kit.ScalingLayers(
                MaxResultScale,
                Middle,
                result,
                _winReason = kit.Text("OtherTeamIsOut", TextStyles.On(Palette.Ink, 56), 700)
                    .On(Middle, y: WinReasonY)
            )
        );
        SetContent(hud);
    }

    public TeamBattleProgressView Progress { get; }

    static TeamColor OurTeamColor => TeamNames.GetTeamColor(TeamBattleController.Team);

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        ServiceController.Get<HeaderView>().Hide();
        Progress.Initialize(OurTeamColor);
        _result.Object.IsActive = _winReason.Object.IsActive = false;
        _kills.Object.IsActive = true;
        foreach (var part in _hudViews)
            part.Activate();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        foreach (var part in _hudViews)
            part.Deactivate();
        base.Close(useTransition, transitionParams);
    }

    /// <summary>Shows which team has won. Texts about kills are hidden from now on, to keep the screen clear.</summary>
    public void ShowResult(bool isWin, bool areLosersDead)
    {
        _kills.Deactivate();
        _kills.Object.IsActive = false;
        ServiceController.Get<GamePlayTextEffectController>().ForceStop();
        var texts = ServiceController.Get<FlyingTextController>();
        texts.ForceHideAll();
        texts.IgnoreTypes.Add(GameplayFlyingTextType.Kill);
        _result.Show(isWin ? OurTeamColor : OurTeamColor.Opposite(), isWin);
        if (areLosersDead)
            _ = _winReason.PopIn().Delay(WinReasonDelay);
    }
}
