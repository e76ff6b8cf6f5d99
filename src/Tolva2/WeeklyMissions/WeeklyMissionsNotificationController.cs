using Tolva2.Audio;
using Tolva2.Chests;
using Tolva2.EconomyUi;
using Tolva2.LevelEnd;
using Tolva2.Missions;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WeeklyMissions;

/// <summary>
/// Shows a banner for each completed mission, and for each skin that the player unlocks during a match. The banners appear one
/// after another.
/// </summary>
public sealed class WeeklyMissionsNotificationController : Component, IService
{
    const float SecondsToSound = 0.8f;

    /// <summary>Seconds before each banner. If a popup opens in this time, the banner waits until it has closed.</summary>
    const float SecondsToStayFree = 0.2f;

    /// <summary>Vertical position of banners in a match, below the clock or score at the top of the screen.</summary>
    const float BelowClock = -110;

    /// <summary>
    /// Vertical position of banners in the menus of a wide window: in the strip beside the balances, above all titles and cards.
    /// </summary>
    const float BesideBalances = 178;

    readonly Queue<(Picture Icon, string Words, Colour? Ground, bool IsForSkin)> _waiting = new();
    readonly CachedService<UIController> _ui = new();
    readonly CachedService<ToastController> _toasts = new();
    readonly CachedService<HeaderView> _header = new();
    readonly CachedService<ChestsController> _chests = new();
    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<AchievementManager> _achievements = new();

    MissionsNotificationView? _overlay;
    bool _isPlaying;

    /// <summary>Whether banners must wait for a chest, a popup, a toast or a screen to close.</summary>
    bool IsNotificationBlocked =>
        _chests.Get().IsOpen
        || _toasts.TryGet() is { IsToastVisible: true }
        || _ui.Get()
            is { CurrentPopup: not null }
                or {
                    CurrentScreen: AbstractLevelEndScreenView
                        or ChestroomScreenView
                        or { TakesInputFromMatch: true }
                }
        || IsTitleInPlaceOfHeader;

    /// <summary>Whether a screen has hidden the balances, and shows its title where the banner would appear.</summary>
    bool IsTitleInPlaceOfHeader =>
        IGameModeController.Current is not { IsInGame: true }
        && _header.TryGet() is { IsActive: false };

    float Height =>
        IGameModeController.Current is { IsInGame: true } ? BelowClock
        : SplitView.FitsSideBySide(FullWidthElement.WindowWidth) ? BesideBalances
        : _ui.Get().CurrentScreen is HomeScreenView ? HomeScreenView.BannerOffsetY
        : 0;

    public void OnServiceInitialize() =>
        _skins.Get().OnSkinUnlocked += EnqueueUnlockedSkinNotification;

    /// <summary>Shows a banner for a completed mission, after all banners that are already waiting.</summary>
    /// <param name="backgroundColour">Colour behind the icon, or null for white.</param>
    public void Show(MissionProgress mission, Colour? backgroundColour = null) =>
        EnqueueNotification(
            MissionIcons.GetIcon(mission.Mission.Metric),
            mission.GetDescription(),
            backgroundColour
        );

    /// <summary>Moves the visible banner if the player opens another screen or changes the size of the window.</summary>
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

    /// <summary>Shows a banner if the player unlocks a skin during a match. Otherwise, a popup shows the skin.</summary>
    void EnqueueUnlockedSkinNotification(SkinModel skin)
    {
        if (
            IGameModeController.Current is { IsInGame: true }
            && _achievements.Get().GetUnlockRequirement(skin) is { } requirement
        )
            EnqueueNotification(skin.Icon, requirement.Description, isForSkin: true);
    }

    void EnqueueNotification(
        Picture icon,
        string words,
        Colour? backgroundColour = null,
        bool isForSkin = false
    )
    {
        _waiting.Enqueue((icon, words, backgroundColour, isForSkin));
        if (!_isPlaying)
            StartRoutine(ShowAllNotifications());
    }

    IEnumerator<Wait> ShowAllNotifications()
    {
        _isPlaying = true;
        while (_waiting.TryPeek(out var mission))
        {
            // If a chest or the end of a match has completed the mission, the chest or a screen is about to open.
            yield return Wait.Seconds(SecondsToStayFree);
            if (IsNotificationBlocked)
            {
                yield return Wait.Until(() => !IsNotificationBlocked);
                continue;
            }
            if (mission.IsForSkin && IGameModeController.Current is not { IsInGame: true })
            {
                // After the match, a popup shows the skin.
                _waiting.Dequeue();
                continue;
            }
            var banner = ShowNotification(mission.Icon, mission.Words, mission.Ground);
            if (mission.IsForSkin)
            {
                Feedback.Play("Skin_Pickup");
                Feedback.Play(HapticGroups.Unlock);
            }
            yield return WaitWhileNotificationVisible(banner, SecondsToSound);
            if (!mission.IsForSkin && IsNotificationVisible(banner))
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

    /// <summary>Whether the banner is still visible. If a popup covers it or its screen closes, it appears again later.</summary>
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
        var overlay = new MissionsNotificationView(new UiKit(), maxScale: 1);
        _ui.Get().GetLayerRoot(UIViewLayerType.Overlay).Add(overlay);
        overlay.Completed += overlay.Hide;
        return overlay;
    }
}
