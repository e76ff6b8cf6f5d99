using Tolva2.Audio;
using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>Plays sounds, music and gamepad vibrations for what happens to the player in a match.</summary>
public sealed class MatchSoundsAndHaptics : Component, IService
{
    const float MusicFade = 1;
    const float TinyArea = 1;
    const string EnemyLandSound = "PlayerEating";

    readonly CachedService<PlaygroundView> _playground = new();

    /// <summary>Area won since the player last left their own land, in square world units.</summary>
    float _gainedArea;

    bool _isAudioPaused;

    static AudioManager Audio => ServiceController.Get<AudioManager>();

    static HapticController Haptics => ServiceController.Get<HapticController>();

    public void OnServiceInitialize()
    {
        EventBus.PlayerSpawned += Follow;
        EventBus.GameStartedAllModes += OnGameStarted;
        EventBus.GameFinishedAllModes += OnGameFinished;
        EventBus.GamePausedResumedAllModes += OnPauseChanged;
    }

    protected override void OnDestroyed()
    {
        EventBus.PlayerSpawned -= Follow;
        EventBus.GameStartedAllModes -= OnGameStarted;
        EventBus.GameFinishedAllModes -= OnGameFinished;
        EventBus.GamePausedResumedAllModes -= OnPauseChanged;
        StopEnemyLandSoundAndHaptics();
    }

    /// <summary>Pauses the sounds of the match while the match or the game's clock is paused.</summary>
    protected override void OnUpdate()
    {
        var isHeld =
            IGameModeController.Current is { IsInGame: true } match
            && (match.IsPaused || Clock.IsPaused);
        if (_isAudioPaused == isHeld)
            return;
        _isAudioPaused = isHeld;
        if (isHeld)
            Audio.Pause();
        else
            Audio.Resume();
    }

    void OnGameStarted(GameMode mode) => Audio.SwitchMusic(MusicFade, MusicType.Music);

    /// <summary>Also stops the sound for opponents' land: the player may still be there when the match ends.</summary>
    void OnGameFinished(GameMode mode)
    {
        StopEnemyLandSoundAndHaptics();
        Audio.SwitchMusic(MusicFade, MusicType.Ambient);
    }

    void Follow(PlayerBase player)
    {
        player.Dying += OnDying;
        if (!player.IsLocalPlayer)
            return;
        player.EnteredZone += OnEnteredZone;
        player.ExitedZone += OnExitedZone;
        player.PercentUpdated += OnPercentUpdated;
        player.LoopClosed += OnLoopClosed;
    }

    void OnEnteredZone(IPlayer player, bool isOwnZone)
    {
        if (isOwnZone)
            return;
        Feedback.Play(EnemyLandSound);
        Feedback.Play(HapticGroups.MoveThroughZone);
    }

    void OnExitedZone(IPlayer player, bool isOwnZone)
    {
        if (isOwnZone)
            _gainedArea = 0;
        else if (!player.IsInEnemyZone)
            StopEnemyLandSoundAndHaptics();
    }

    void OnPercentUpdated(
        IPlayer player,
        float landPercentChange,
        float roundedChange,
        bool isFirstUpdate
    ) => _gainedArea += Math.Max(0, _playground.Get().GetArea(landPercentChange));

    void OnLoopClosed(PlayerBase player)
    {
        Feedback.Play(GetCaptureSoundName(_gainedArea));
        Feedback.Play(HapticGroups.Paint);
    }

    void OnDying(PlayerBase player, PlayerBase? killer)
    {
        if (player.IsLocalPlayer)
            StopEnemyLandSoundAndHaptics();
        if (killer is null)
            return;
        if (player.IsLocalPlayer)
        {
            Feedback.Play("PlayerDie");
            Feedback.Play(HapticGroups.Die);
        }
        else if (killer.IsLocalPlayer)
        {
            Feedback.Play("Kill");
            Feedback.Play(HapticGroups.Kill);
        }
    }

    void OnPauseChanged(bool isPaused)
    {
        if (isPaused)
            Haptics.StopAll();
        else if (IGameModeController.Current?.MainPlayer is { IsInEnemyZone: true })
            Feedback.Play(HapticGroups.MoveThroughZone);
    }

    static void StopEnemyLandSoundAndHaptics()
    {
        Feedback.Stop(EnemyLandSound);
        Feedback.Stop(HapticGroups.MoveThroughZone);
    }

    /// <summary>Returns the sound for a closed loop, which depends on the area won in square world units.</summary>
    static string GetCaptureSoundName(float wonLandArea)
    {
        var steps = FeatureManager.Configuration.GameplayVfx.Config;
        return wonLandArea switch
        {
            _ when wonLandArea <= TinyArea => "ZoneCaptured",
            _ when wonLandArea <= steps.PlayerVFXMinAmount => "ZoneCaptured_Small",
            _ when wonLandArea <= steps.PlayerVFXMaxAmount => "ZoneCaptured_Medium",
            _ => "ZoneCaptured_Big",
        };
    }
}
