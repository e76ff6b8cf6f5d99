using Tolva2.Boot;
using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>Lets the player hear and feel what happens to the own character.</summary>
public sealed class MatchFeedback : Component, IService
{
    const float MusicFade = 1;
    const float TinyArea = 1;
    const string InEnemyLand = "PlayerEating";

    readonly CachedService<AudioManager> _audio = new();
    readonly CachedService<AbstractHapticController> _haptics = new();
    readonly CachedService<GameplayController> _match = new();
    readonly CachedService<PlaygroundView> _playground = new();

    /// <summary>What the way outside has won so far, in square arena units.</summary>
    float _gainedArea;

    public void OnServiceInitialize()
    {
        ServiceController.Get<ZoneManager>()!.PlayerSpawn += Follow;
        var match = _match.Get();
        match.OnGameStart += () => _audio.TryGet()?.SwitchMusic(MusicFade, MusicType.Music);
        match.OnGameEndScreen += () => _audio.TryGet()?.SwitchMusic(MusicFade, MusicType.Ambient);
        match.OnGamePause += OnPause;
        match.OnGameResume += OnResume;
    }

    protected override void OnDestroyed() => LeaveEnemyLand();

    void Follow(Player player)
    {
        player.Dying += OnDying;
        if (!player.IsLocalPlayer)
            return;
        player.EnteredZone += OnEnteredZone;
        player.ExitedZone += OnExitedZone;
        player.PercentUpdated += OnPercentUpdated;
        player.LoopClosed += OnLoopClosed;
    }

    void OnEnteredZone(IPlayer player, bool isOwn)
    {
        if (isOwn)
            return;
        Play(InEnemyLand);
        Play(HapticGroups.MoveThroughZone);
    }

    void OnExitedZone(IPlayer player, bool isOwn)
    {
        if (isOwn)
            _gainedArea = 0;
        else if (!player.IsInEnemyZone)
            LeaveEnemyLand();
    }

    void OnPercentUpdated(IPlayer player, float change, float gain, bool isFirst) =>
        _gainedArea += Math.Max(0, _playground.Get().GetArea(change));

    void OnLoopClosed(Player player)
    {
        Play(CaptureSound(_gainedArea));
        Play(HapticGroups.Paint);
    }

    void OnDying(Player player, Player? killer)
    {
        if (player.IsLocalPlayer)
            LeaveEnemyLand();
        if (killer is null)
            return;
        if (player.IsLocalPlayer)
        {
            Play("PlayerDie");
            Play(HapticGroups.Die);
        }
        else if (killer.IsLocalPlayer)
        {
            Play("Kill");
            Play(HapticGroups.Kill);
        }
    }

    void OnPause()
    {
        _audio.TryGet()?.Pause();
        _haptics.TryGet()?.StopAll();
    }

    void OnResume()
    {
        _audio.TryGet()?.Resume();
        if (_match.Get().MainPlayer is { IsInEnemyZone: true })
            Play(HapticGroups.MoveThroughZone);
    }

    void LeaveEnemyLand()
    {
        _audio.TryGet()?.Stop(InEnemyLand);
        _haptics.TryGet()?.Stop(HapticGroups.MoveThroughZone);
    }

    /// <summary>The more land, the higher the chord climbs.</summary>
    static string CaptureSound(float area)
    {
        var steps = FeatureManager.Configuration.GameplayVfx.Config;
        return area switch
        {
            _ when area <= TinyArea => "ZoneCaptured",
            _ when area <= steps.PlayerVFXMinAmount => "ZoneCaptured_Small",
            _ when area <= steps.PlayerVFXMaxAmount => "ZoneCaptured_Medium",
            _ => "ZoneCaptured_Big",
        };
    }

    void Play(string sound) => _audio.TryGet()?.Play(sound);

    void Play(HapticGroups group) => _haptics.TryGet()?.Play(group);
}
