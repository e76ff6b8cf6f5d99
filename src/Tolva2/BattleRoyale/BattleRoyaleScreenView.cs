using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Chests;
using Tolva2.EconomyUi;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.BattleRoyale;

/// <summary>HUD of a battle royale: number of survivors, countdown to the lava, and leaderboard of kills.</summary>
public sealed class BattleRoyaleScreenView : MatchHudView
{
    const float Margin = 36;

    /// <summary>Distance of notifications from the top, where they are below the countdown.</summary>
    const float NotificationsY = 140;
    const int WarningSeconds = 6;
    const float AnnouncementSeconds = 2.5f;

    readonly BattleRoyaleLeaderboardView _leaderboard;

    /// <summary>HUD elements that must be activated when this screen opens, and deactivated when it closes.</summary>
    readonly Activable[] _hudElements;
    readonly Counter _alive;

    /// <summary>Seconds until the lava comes.</summary>
    readonly Counter _countdown;
    readonly Label _announcement;
    int _shownCount;
    int _shownSeconds;

    public BattleRoyaleScreenView()
    {
        var kit = new UiKit();
        _leaderboard = new BattleRoyaleLeaderboardView(kit);
        var powerUp = new ActivePowerUpView(kit);
        GameplayNotificationController = new GameplayNotificationController(
            kit,
            new GameplayChestroomView(kit)
        ).At(Top, y: -NotificationsY);
        GameplayNotificationController.Ranks = _leaderboard;
        GameplayNotificationController.AddNotificationAt(
            new MissionsNotificationView(kit),
            MissionBannerTop
        );
        var minimap = new GameplayMinimapView(kit, oppositeCornerElement: powerUp);
        _hudElements = [minimap, powerUp, GameplayNotificationController];
        var settings = kit.SettingsButton();
        _alive = kit.Counter("Alive", Icons.Cube(Palette.PlayerBlue), width: 170);
        CornerElements =
        [
            minimap,
            powerUp,
            _leaderboard.At(TopLeft, Margin, -Margin),
            _alive.At(TopRight, -Margin, -Margin),
            settings.At(TopRight, -Margin, -120),
        ];
        SetContent(
            kit.Layers(
                new JoystickView(kit),
                WindowEdgeFrame.MakeForMatch(topBarHeight: 0, [.. CornerElements]),
                ScreenRect = kit.FullWidthLayers(GameplayNotificationController),
                kit.ScalingLayers(
                    WideWindowScaler.MaxScaleInMatch,
                    Top,
                    _countdown = kit.Counter("Lava", Icons.Flame, 190).At(Top, y: -Margin)
                ),
                kit.FullWidthLayers(
                    _announcement = kit.Headline("BRLavaComes", 1000).On(Middle, y: 420)
                )
            )
        );
    }

    public override FullWidthElement ScreenRect { get; }

    public override IReadOnlyList<Element> CornerElements { get; }

    public override GameplayNotificationController GameplayNotificationController { get; }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        ServiceController.Get<HeaderView>().Hide();
        foreach (var element in _hudElements)
            element.Activate();
        (_shownCount, _shownSeconds) = (-1, -1);
        _announcement.Object.IsActive = false;
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        foreach (var element in _hudElements)
            element.Deactivate();
        base.Close(useTransition, transitionParams);
    }

    public void ShowPlayerCount(int count)
    {
        if (count == _shownCount)
            return;
        _shownCount = count;
        _alive.Show(count);
        _alive.Pulse();
    }

    /// <summary>Shows the seconds until the lava comes, each with a sound. Call this in every frame.</summary>
    public void ShowLavaCountdown(float seconds)
    {
        var shown = Math.Max(0, (int)MathF.Ceiling(seconds));
        if (shown == _shownSeconds)
            return;
        _shownSeconds = shown;
        _countdown.Object.IsActive = shown > 0;
        if (shown == 0)
            return;
        _countdown.Show(shown);
        var isWarning = shown <= WarningSeconds;
        Feedback.Play(isWarning ? "TR_Countdown_Tick_Reverb" : "TR_Countdown_Tick");
        if (isWarning)
            _countdown.PunchScale(0.35f, 0.3f).On(TimeSource.Unscaled);
    }

    public void ShowAnnouncement()
    {
        ServiceController
            .Get<GamePlayTextEffectController>()
            .SuppressHeadlines(AnnouncementSeconds);
        Feedback.Play("TR_Lava_Announcement");
        _ = _announcement.PopIn();
        DelayedCall.After(
            AnnouncementSeconds,
            () => _ = _announcement.ShrinkAndHide(),
            TimeSource.Unscaled,
            owner: this
        );
    }

    public void UpdateKillLeaderboard(List<Player> players) => _leaderboard.UpdateView(players);
}
