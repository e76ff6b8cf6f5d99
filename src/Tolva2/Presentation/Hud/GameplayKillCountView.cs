using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>HUD counter for the player's kills. It also shows a headline for some kills, such as "Triple!".</summary>
public sealed class GameplayKillCountView : Activable
{
    const float SwollenScale = 1.2f;
    const float HeadlineSeconds = 1;

    /// <summary>
    /// Seconds from a kill to its headline, if no other one is visible. Two kills in that time have only one headline.
    /// </summary>
    const float HeadlineDelay = 0.1f;
    const float ShakeSeconds = 0.4f;
    const float ShakeDegrees = 20;

    readonly CachedService<GamePlayTextEffectController> _headlines = new();
    readonly CachedService<ZoneManager> _players = new();
    readonly KillTextEffectModel _killTextEffectModel = new();

    readonly Counter _counter;
    readonly ParticleEmitter _killVFX;
    Sequence? _animation;

    readonly bool _keepsCountAfterRevive;

    /// <summary>The number that the counter shows.</summary>
    int _kills;

    /// <summary>Number of kills that the last headline announces. It replaces earlier ones that still wait.</summary>
    int _lastHeadlineKills;

    /// <summary>The headline about kills that was shown last, or null.</summary>
    GamePlayTextEffectModel? _lastHeadline;

    /// <summary>Kills in this match by characters that the player had before the current one.</summary>
    int _earlierKills;

    /// <summary>Creates the counter.</summary>
    /// <param name="keepsCountAfterRevive">
    /// Whether to go on counting after a revive, in modes where the player then gets a new character without kills.
    /// </param>
    public GameplayKillCountView(UiKit kit, bool keepsCountAfterRevive = false)
        : base("Kill Count")
    {
        _keepsCountAfterRevive = keepsCountAfterRevive;
        _counter = kit.Counter("Kills", Icons.Kill).OnMatchPlate();
        SetSize(_counter.Size);
        Add(_counter);
        _killVFX = new SceneObject("Splash", _counter.Icon.Object).Add(HudParticleEffects.Kill());
        _killVFX.RandomStartColours = new(Palette.Danger, Palette.Danger.Lighter());
    }

    public override void Activate()
    {
        _earlierKills = 0;
        _counter.Show(_kills = _players.TryGet()?.MainPlayer?.KillCount ?? 0);
        EventBus.LocalPlayerKilledOtherPlayer += OnKill;
        EventBus.PlayerSpawned += OnPlayerSpawned;
    }

    public override void Deactivate()
    {
        EventBus.LocalPlayerKilledOtherPlayer -= OnKill;
        EventBus.PlayerSpawned -= OnPlayerSpawned;
    }

    protected override void OnDestroyed()
    {
        Deactivate();
        base.OnDestroyed();
    }

    /// <summary>
    /// Updates the count for the player's new character. In the normal mode, it already has the last one's kills.
    /// </summary>
    void OnPlayerSpawned(PlayerBase player)
    {
        if (!player.IsLocalPlayer)
            return;
        _earlierKills = _keepsCountAfterRevive ? _kills : 0;
        _counter.Show(_kills = _earlierKills + player.KillCount);
    }

    void OnKill(PlayerBase localPlayer)
    {
        _counter.Show(_kills = _earlierKills + localPlayer.KillCount);
        if (localPlayer.KillCount <= 0)
            return;
        StopAnimation();
        if (!FeatureManager.Configuration.GameplayVfx.Config.IsKillToastsEnabled)
        {
            Shake();
            return;
        }
        PlaySwellAnimation();
        ShowKillHeadline(localPlayer, _kills).Forget("Showing a headline about a kill");
    }

    void PlaySwellAnimation()
    {
        _killVFX.Play();
        _animation = Tweens
            .Sequence()
            .Append(_counter.ScaleTo(SwollenScale, 0.25f, Ease.InBack))
            .Append(_counter.Icon.PunchScale(0.25f, 0.25f))
            .Append(_counter.ScaleTo(1, 0.3f, Ease.OutBack))
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }

    void Shake() =>
        _animation = Tweens
            .Sequence()
            .Append(_counter.Icon.ScaleTo(SwollenScale, ShakeSeconds, Ease.OutSine))
            .Join(
                Tweens.FromTo(0, 1, ShakeSeconds, share =>
                    _counter.Icon.Object.LocalDegreesAboutZ =
                        ShakeDegrees * MathF.Sin(share * MathF.Tau * 2) * (1 - share)
                )
            )
            .Append(_counter.Icon.ScaleTo(1, 0.3f, Ease.OutBack))
            .WithTarget(this)
            .On(TimeSource.Unscaled);

    async Task ShowKillHeadline(PlayerBase localPlayer, int killCount)
    {
        if (_killTextEffectModel.GetKillToastTextEffect(killCount) is not { } toast)
            return;
        _lastHeadlineKills = killCount;
        // A visible headline is replaced at once, so that it does not lag behind the counter.
        var isReplacing = _lastHeadline is not null && _headlines.Get().Current == _lastHeadline;
        if (
            !await Wait.Seconds(isReplacing ? 0 : HeadlineDelay).CancelIfDestroyed(this)
            || killCount != _lastHeadlineKills
            || localPlayer.AliveOrNull() is not { IsDead: false }
            // The celebration of the victory is about to replace all headlines.
            || localPlayer is Player { IsVictorious: true }
        )
            return;
        Feedback.Play("kill_toast");
        _lastHeadline = new(toast.KillToastText, toast.Color, toast.Percent, HeadlineSeconds);
        _headlines.Get().ShowTextEffect(_lastHeadline);
    }

    void StopAnimation()
    {
        _animation?.Kill();
        _counter.Object.LocalScale = _counter.Icon.Object.LocalScale = Vector3.One;
        _counter.Icon.Object.LocalDegreesAboutZ = 0;
    }
}
