using Tolva2.ArenaItems;
using Tolva2.Chests;
using Tolva2.EconomyUi;
using Tolva2.Missions;
using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Screens;

/// <summary>HUD of a match in the normal mode.</summary>
public sealed class GameScreenView : MatchHudView
{
    const float Margin = 36;
    const float BarHeight = 130;
    const float TopElementsY = -BarHeight - Margin;
    const float BestScoreMoveSeconds = 0.2f;

    /// <summary>How far the icons of prizes hang below the progress bar at the top.</summary>
    const float PrizeIconsHeight = 77;

    readonly CachedService<LevelProgressController> _levelProgress = new();
    readonly CachedService<FlyingTextController> _flyingTexts = new();

    /// <summary>Elements of the HUD that start when the screen opens, in this order, and stop when it closes.</summary>
    readonly IReadOnlyList<Activable> _activables;

    bool _isHidden;

    public GameScreenView()
    {
        var kit = new UiKit();
        var leaderboard = new GameplayLeaderboardView(kit).At(TopLeft, Margin, TopElementsY);
        var coins = new GameplayCurrencyView(kit).At(TopRight, -Margin, TopElementsY);
        var kills = new GameplayKillCountView(kit).At(TopRight, -Margin, TopElementsY - 88);
        var powerUp = new ActivePowerUpView(kit);
        var minimap = new GameplayMinimapView(kit, oppositeCornerElement: powerUp);
        GameplayNotificationController = new GameplayNotificationController(
            kit,
            new GameplayQuestView(kit),
            new GameplayChestroomView(kit)
        ).At(Top, y: TopElementsY);
        GameplayNotificationController.Ranks = leaderboard;
        GameplayNotificationController.AddNotificationAt(
            new MissionsNotificationView(kit),
            MissionBannerTop
        );
        var clock = new MatchClockView(kit).At(Bottom, y: Margin);
        _activables =
        [
            leaderboard,
            coins,
            kills,
            minimap,
            GameplayNotificationController,
            powerUp,
            clock,
        ];
        var settings = kit.SettingsButton().At(TopRight, -Margin, TopElementsY - 176);
        CornerElements = [leaderboard, coins, kills, minimap, powerUp, settings];
        SetContent(
            kit.Layers(
                new JoystickView(kit),
                WindowEdgeFrame.MakeForMatch(BarHeight, [.. CornerElements, clock]),
                ScreenRect = kit.FullWidthLayers(GameplayNotificationController)
            )
        );
    }

    public override FullWidthElement ScreenRect { get; }

    public override IReadOnlyList<Element> CornerElements { get; }

    public override GameplayNotificationController GameplayNotificationController { get; }

    static float BestScore => ServiceController.Get<StatisticsController>().Model.BestScore;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(!_isHidden, transitionParams);
        var top = GameplayMilestonesController.MatchHasPrizes ? PrizeIconsHeight : 0;
        Content.FillParent(new(0, top, 0, 0));
        ServiceController.Get<HeaderView>().Hide();
        ShowLevelProgressBar(_levelProgress.Get().View);
        UAHideGamePlayUI(_isHidden);
        foreach (var activable in _activables)
            activable.Activate();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        _flyingTexts.Get().FlyingTextTriggered -= OnFlyingTextTriggered;
        foreach (var activable in _activables)
            activable.Deactivate();
        base.Close(useTransition, transitionParams);
    }

    /// <summary>Hides or shows the whole HUD, for testers who record videos of a match.</summary>
    public void UAHideGamePlayUI(bool hide)
    {
        _isHidden = hide;
        Content.Alpha = hide ? 0 : 1;
        if (hide)
            _levelProgress.Get().Hide(instantly: true);
        else
            _levelProgress.Get().Show(instantly: true);
    }

    /// <summary>Shows the progress bar of the match, with a mark at the player's best score. Quests have no such mark.</summary>
    void ShowLevelProgressBar(ILevelProgressView bar)
    {
        bar.SetFillColour(ServiceController.Get<SkinController>().GetCurrentSkin().ZoneColor);
        bar.SetRect(LevelProgressViewType.Gameplay);
        bar.Show(instantly: false);
        if (ServiceController.Get<WorldQuestController>().IsQuestBeingPlayedNow)
        {
            bar.SetBest(0, 0);
            return;
        }
        bar.SetBest(BestScore, 0);
        if (BestScore > bar.BestMinMaxVisibleRange.Min)
            _flyingTexts.Get().FlyingTextTriggered += OnFlyingTextTriggered;
    }

    void OnFlyingTextTriggered(FlyingTextData text)
    {
        if (text.Type == GameplayFlyingTextType.PercentageGain)
            _levelProgress.Get().View.SetBest(BestScore, BestScoreMoveSeconds);
    }
}
