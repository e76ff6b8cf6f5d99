using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Powers;

/// <summary>
/// Makes a character pulse while its powers are charged, and jump when they are activated. Also plays the sounds of the player's
/// powers, and of powers that bots activate nearby.
/// </summary>
public sealed class PowersVFXController(CharacterController character) : Component
{
    const float ChargedSize = 1.25f;
    const float BreathSeconds = 0.8f;
    const float ReleaseSize = 1.25f;
    const float OrbSize = 1.4f;
    const float PunchSeconds = 0.4f;
    const float JumpDelay = 0.25f;
    const float JumpHeight = 1.2f;
    const float JumpSeconds = 0.5f;
    const float HearingDistance = 10;
    const float VolumeOfOthers = 0.5f;

    /// <summary>Seconds between the sounds of powers that are activated together, and before the first of these sounds.</summary>
    const float PauseBetweenSounds = 0.12f;

    readonly CachedService<PowersConfiguration> _configuration = new();
    readonly PlayerVfxInstanceView _burst =
        PowerParticleEffects.ActivationDrops.Instantiate<PlayerVfxInstanceView>(
            character.EffectsContainer
        );

    PlayingSound? _hum;
    float _punchScale = 1;
    float _charge;

    PlayerBase Player => character.Player;

    PowersController Powers => character.PowerController;

    bool IsReady => Powers.IsCharged && !Player.IsDead;

    protected override void OnCreated()
    {
        _burst.SetColor(character.MainColor);
        Powers.PowersActivated += OnPowersActivated;
        Powers.PowerChargeUpdated += OnPowerChargeUpdated;
    }

    protected override void OnUpdate()
    {
        SetChargedHumPlaying(IsReady && Player.IsLocalPlayer);
        // Pulses are counted from the moment when the powers were charged, so that the first one starts at normal size.
        var breath = (Clock.Time - Powers.ChargeCompleteTime) / BreathSeconds * MathF.Tau;
        Player
            .SkinView
            ?.PulseScale = IsReady
                ? 1 + (ChargedSize - 1) * (1 - MathF.Cos(breath)) / 2
                : _punchScale;
    }

    protected override void OnDisabled()
    {
        SetChargedHumPlaying(false);
        Tweens.Kill(this);
        _punchScale = 1;
        Player.SkinView.AliveOrNull()?.PulseScale = 1;
    }

    void OnPowerChargeUpdated(float chargeFraction)
    {
        if (chargeFraction >= 1 && _charge < 1 && Player.IsLocalPlayer)
        {
            Feedback.Play("BonusPaintCharged");
            Feedback.Play(HapticGroups.UiDefaultClick);
        }
        if (
            chargeFraction > _charge
            && chargeFraction < 1
            && character.PowersCharger is OrbPowersCharger
        )
            PlayOrbCollectEffect();
        _charge = chargeFraction;
    }

    void PlayOrbCollectEffect()
    {
        if (
            Player.IsLocalPlayer
            && FeatureManager.Configuration.GameplayVfx.Config.IsOrbCollectVFXEnabled
        )
            PunchCharacterScale(OrbSize);
    }

    void OnPowersActivated(bool isActive)
    {
        if (!isActive)
            return;
        _burst.Play();
        PunchCharacterScale(ReleaseSize);
        DelayedCall.After(
            JumpDelay,
            () => Player.SkinView?.Jump(JumpHeight, JumpSeconds),
            TimeSource.Unscaled,
            owner: this
        );
        if (Player.IsLocalPlayer)
        {
            Feedback.Play("Power_Released");
            Feedback.Play(HapticGroups.Die);
            PlaySoundsOfPowers(volume: 1);
        }
        else if (VFXUtilities.IsCloseToMainPlayer(Player.Position, HearingDistance))
        {
            Feedback.Play("Power_Released_Bot");
            PlaySoundsOfPowers(VolumeOfOthers);
        }
    }

    void PlaySoundsOfPowers(float volume)
    {
        var delay = 0f;
        foreach (var power in Powers.ActivePowers)
        {
            delay += PauseBetweenSounds;
            if (_configuration.Get().GetActivationSoundName(power.Type) is { } sound)
                DelayedCall.After(
                    delay,
                    () => Feedback.Play(sound)?.Volume = volume,
                    TimeSource.Unscaled,
                    owner: this
                );
        }
    }

    void PunchCharacterScale(float startScale)
    {
        Tweens.Kill(this);
        Tweens
            .FromTo(startScale, 1, PunchSeconds, value => _punchScale = value)
            .Ease(Ease.OutBack)
            .WithTarget(this);
    }

    void SetChargedHumPlaying(bool isPlaying)
    {
        if (isPlaying == _hum is not null)
            return;
        _hum?.Stop();
        _hum = isPlaying ? Feedback.Play("BonusPaintLoop") : null;
    }
}
