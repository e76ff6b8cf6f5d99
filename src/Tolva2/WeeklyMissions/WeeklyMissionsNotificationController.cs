using Tolva2.Audio;
using Tolva2.Chests;
using Tolva2.LevelEnd;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WeeklyMissions;

/// <summary>
/// Tells of each mission that is done, one after another, in a match or wherever the player is; and of each skin that a match earns.
/// </summary>
public sealed class WeeklyMissionsNotificationController : Component, IService
{
    const float SecondsToSound = 0.8f;

    /// <summary>What greets at home next opens within them.</summary>
    const float SecondsToStayFree = 0.2f;

    /// <summary>In a match without banners of its own, a clock or a score stands at the top.</summary>
    const float BelowClock = -110;

    readonly Queue<(Picture Icon, string Words, Colour? Ground, HapticGroups Haptic)> _waiting =
        new();
    readonly CachedService<UIController> _ui = new();
    readonly CachedService<ChestsController> _chests = new();
    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<AchievementManager> _achievements = new();

    MissionsNotificationView? _overlay;
    bool _isPlaying;

    /// <summary>Chests and their room, a new hero, an offer and the result of a match have their own words where the banner would be.</summary>
    bool IsNotificationBlocked =>
        _chests.TryGet() is { IsOpen: true }
        || _ui.Get()
            is { CurrentPopup: not null }
                or {
                    CurrentScreen: AbstractLevelEndScreenView
                        or ChestroomScreenView
                        or { TakesInputFromMatch: true }
                };

    float Height =>
        IGameModeController.Current is { IsInGame: true } ? BelowClock
        : _ui.Get().CurrentScreen is HomeScreenView home ? home.BannerOffsetY
        : 0;

    public void OnServiceInitialize() =>
        _skins.TryGet()?.OnSkinUnlocked += EnqueueUnlockedSkinNotification;

    /// <param name="backgroundColour">The colour of what the mission belongs to.</param>
    public void Show(MissionProgress mission, Colour? backgroundColour = null) =>
        Enqueue(
            MissionIcons.GetIcon(mission.Mission.Metric),
            mission.GetDescription(),
            backgroundColour
        );

    /// <summary>The player may go on to another screen, and the window change its shape.</summary>
    protected override void OnUpdate()
    {
        if (_overlay is { IsPlaying: true })
            _overlay.At(Top, y: Height);
    }

    protected override void OnDestroyed() =>
        _skins.TryGet()?.OnSkinUnlocked -= EnqueueUnlockedSkinNotification;

    protected override void OnDisabled()
    {
        _waiting.Clear();
        _isPlaying = false;
    }

    /// <summary>Elsewhere it is shown in full at once.</summary>
    void EnqueueUnlockedSkinNotification(SkinModel skin)
    {
        if (
            IGameModeController.Current is { IsInGame: true }
            && _achievements.TryGet()?.GetUnlockRequirement(skin) is { } deed
        )
            Enqueue(skin.Icon, deed.Description, haptic: HapticGroups.Unlock);
    }

    void Enqueue(
        Picture icon,
        string words,
        Colour? backgroundColour = null,
        HapticGroups haptic = HapticGroups.None
    )
    {
        _waiting.Enqueue((icon, words, backgroundColour, haptic));
        if (!_isPlaying)
            StartRoutine(ShowAllNotifications());
    }

    IEnumerator<Wait> ShowAllNotifications()
    {
        _isPlaying = true;
        while (_waiting.TryPeek(out var mission))
        {
            // A chest that has done the mission opens next, or the match that has.
            yield return Wait.Seconds(SecondsToStayFree);
            if (IsNotificationBlocked)
            {
                yield return Wait.Until(() => !IsNotificationBlocked);
                continue;
            }
            var banner = ShowNotification(mission.Icon, mission.Words, mission.Ground);
            Feedback.Play(mission.Haptic);
            yield return WaitWhileNotificationVisible(banner, SecondsToSound);
            if (IsNotificationVisible(banner))
                Feedback.Play("MissionNotification");
            yield return WaitWhileNotificationVisible(
                banner,
                MissionsNotificationView.Seconds - SecondsToSound - SecondsToStayFree
            );
            if (IsNotificationVisible(banner))
                _waiting.Dequeue();
            else
                banner.StopAndHide();
        }
        _isPlaying = false;
    }

    /// <summary>What opens over a banner, or takes its screen away, lets it come again later.</summary>
    bool IsNotificationVisible(MissionsNotificationView banner) =>
        banner.IsPlaying && !IsNotificationBlocked;

    Wait WaitWhileNotificationVisible(MissionsNotificationView banner, float maxSeconds)
    {
        var end = Clock.Time + maxSeconds;
        return Wait.Until(() => Clock.Time >= end || !IsNotificationVisible(banner));
    }

    MissionsNotificationView ShowNotification(Picture icon, string text, Colour? backgroundColour)
    {
        if (
            _ui.Get().CurrentScreen is MatchHudView match
            && match.GameplayNotificationController.Find<MissionsNotificationView>() is { } banner
        )
        {
            banner.SetContent(icon, text, backgroundColour);
            match.GameplayNotificationController.Enqueue(banner);
            return banner;
        }
        _overlay ??= MakeOverlayNotification();
        _overlay.At(Top, y: Height);
        _overlay.SetContent(icon, text, backgroundColour);
        _overlay.Show();
        _overlay.Play();
        return _overlay;
    }

    MissionsNotificationView MakeOverlayNotification()
    {
        var overlay = MissionsNotificationView.Make(new UiKit());
        _ui.Get().GetLayerRoot(UIViewLayerType.Overlay).Add(overlay);
        overlay.Completed += overlay.Hide;
        return overlay;
    }
}
