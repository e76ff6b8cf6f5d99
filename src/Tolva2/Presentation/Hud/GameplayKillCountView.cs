using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>HUD counter for the player's kills. It also shows a headline for some kills, such as "Triple!".</summary>
public sealed class GameplayKillCountView : Activable
{
    const float SwollenScale = 1.2f;
    const float HeadlineSeconds = 1;
    const float ShakeSeconds = 0.4f;
    const float ShakeDegrees = 20;

    readonly CachedService<GamePlayTextEffectController> _headlines = new();
    readonly KillTextEffectModel _killTextEffectModel = new();

    readonly Counter _counter;
    readonly ParticleEmitter _killVFX;
    Sequence? _animation;

    public GameplayKillCountView(UiKit kit)
        : base("Kill Count")
    {
        _counter = kit.Counter("Kills", Icons.Kill, width: 200);
        SetSize(_counter.Size);
        Add(_counter);
        _killVFX = new SceneObject("Splash", _counter.Icon.Object).Add(HudParticleEffects.Kill());
        _killVFX.RandomStartColours = new(Palette.Danger, Palette.Danger.Lighter());
    }

    public override void Activate()
    {
        _counter.Show(IGameModeController.Current?.MainPlayer?.KillCount ?? 0);
        EventBus.LocalPlayerKilledOtherPlayer += OnKill;
    }

    public override void Deactivate()
    {
        EventBus.LocalPlayerKilledOtherPlayer -= OnKill;
    }

    protected override void OnDestroyed()
    {
        Deactivate();
        base.OnDestroyed();
    }

    void OnKill(PlayerBase localPlayer)
    {
        // After a revive, the player may have a new character without kills, but the count goes on.
        _counter.Show(_counter.Value + 1);
        StopAnimation();
        if (!FeatureManager.Configuration.GameplayVfx.Config.IsKillToastsEnabled)
        {
            Shake();
            return;
        }
        PlaySwellAnimation();
        ShowKillHeadline((int)_counter.Value);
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

    void ShowKillHeadline(int killCount)
    {
        if (_killTextEffectModel.GetKillToastTextEffect(killCount) is not { } toast)
            return;
        Feedback.Play("kill_toast");
        _headlines
            .Get()
            .ShowTextEffect(new(toast.KillToastText, toast.Color, toast.Percent, HeadlineSeconds));
    }

    void StopAnimation()
    {
        _animation?.Kill();
        _counter.Object.LocalScale = _counter.Icon.Object.LocalScale = Vector3.One;
        _counter.Icon.Object.LocalDegreesAboutZ = 0;
    }
}
