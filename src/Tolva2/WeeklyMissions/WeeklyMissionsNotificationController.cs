using Tolva2.Chests;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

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

    readonly Queue<(Picture Icon, string Words, Colour? Ground)> _waiting = new();
    readonly CachedService<UIController> _ui = new();
    readonly CachedService<ChestsController> _chests = new();
    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<AchievementManager> _achievements = new();

    MissionsNotificationView? _overlay;
    bool _isPlaying;

    /// <summary>A chest, a new hero or an offer has its own words where the banner would be.</summary>
    bool IsPlaceTaken => _chests.TryGet() is { IsOpen: true } || _ui.Get().CurrentPopup is not null;

    public void OnServiceInitialize() => _skins.TryGet()?.OnSkinUnlocked += TellOfSkin;

    /// <param name="ground">The colour of what the mission belongs to.</param>
    public void Show(MissionProgress mission, Colour? ground = null) =>
        Enqueue(MissionIcons.Of(mission.Mission.Metric), mission.GetDescription(), ground);

    protected override void OnDestroyed() => _skins.TryGet()?.OnSkinUnlocked -= TellOfSkin;

    protected override void OnDisabled()
    {
        _waiting.Clear();
        _isPlaying = false;
    }

    /// <summary>Elsewhere it is shown in full at once.</summary>
    void TellOfSkin(SkinModel skin)
    {
        if (
            IGameModeController.Current is { IsInGame: true }
            && _achievements.TryGet()?.GetDeed(skin) is { } deed
        )
            Enqueue(skin.Icon, deed.Description);
    }

    void Enqueue(Picture icon, string words, Colour? ground = null)
    {
        _waiting.Enqueue((icon, words, ground));
        if (!_isPlaying)
            StartRoutine(TellAll());
    }

    IEnumerator<Wait> TellAll()
    {
        _isPlaying = true;
        while (_waiting.Count > 0)
        {
            if (IsPlaceTaken)
            {
                yield return Wait.Until(() => !IsPlaceTaken);
                yield return Wait.Seconds(SecondsToStayFree);
                continue;
            }
            var mission = _waiting.Dequeue();
            Tell(mission.Icon, mission.Words, mission.Ground);
            yield return Wait.Seconds(SecondsToSound);
            Feedback.Play("MissionNotification");
            yield return Wait.Seconds(MissionsNotificationView.Seconds - SecondsToSound);
        }
        _isPlaying = false;
    }

    void Tell(Picture icon, string words, Colour? ground)
    {
        if (
            _ui.Get().CurrentScreen is ArenaScreenView match
            && match.GameplayNotificationController.Find<MissionsNotificationView>() is { } banner
        )
        {
            banner.Tell(icon, words, ground);
            match.GameplayNotificationController.Enqueue(banner);
            return;
        }
        _overlay ??= MakeOverlay();
        _overlay.At(Top, y: IGameModeController.Current is { IsInGame: true } ? BelowClock : 0);
        _overlay.Tell(icon, words, ground);
        _overlay.Show();
        _overlay.Play();
    }

    MissionsNotificationView MakeOverlay()
    {
        var overlay = MissionsNotificationView.Make(new Kit());
        _ui.Get().GetLayerRoot(UIViewLayerType.Overlay).Add(overlay);
        overlay.Completed += overlay.Hide;
        return overlay;
    }
}
