using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Powers;

public sealed class DamageZonePowerSettings : PowerSettingsBase
{
    /// <summary>Health that a character loses per second, in percent of full health.</summary>
    [JsonProperty("dps")]
    public float DamagePerSecond { get; init; }

    public override string UpgradableParameterValue => Format(DamagePerSecond, decimals: 0);
}

/// <summary>Base class for powers that hurt all other characters on the owner's land.</summary>
public abstract class DamageZonePower(
    CharacterController character,
    DamageZonePowerSettings settings
) : DamageOverTimePower<DamageZonePowerSettings>(character, settings)
{
    const float DeathSeconds = 1.6f;

    protected override float DamagePerSecond => Settings.DamagePerSecond;

    /// <summary>Kills the character. It bursts in the colour of its killer instead of its own.</summary>
    public override void OnHealthDepleted(PlayerBase player)
    {
        var burst = MatchParticleEffects.Death.Instantiate<PlayerVfxInstanceView>();
        burst.SetColor(Character.MainColor);
        burst.Position = player.Position;
        burst.Play();
        DelayedCall.After(DeathSeconds, burst.Object.Destroy, TimeSource.Unscaled, burst);
        player.Die(playDestroyFx: false, deathReason: DeathReason, killer: Owner);
    }
}

/// <summary>Power that electrifies the owner's land, so that other characters lose health there.</summary>
public sealed class ElectricTerrainPower : DamageZonePower
{
    public ElectricTerrainPower(CharacterController character, DamageZonePowerSettings settings)
        : base(character, settings) =>
        OwnLandEffect = new(Owner, Palette.Gold, PowerParticleEffects.Sparks);

    public override PowerType Type => PowerType.ElectricTerrain;

    protected override DeathReason DeathReason => DeathReason.electric_terrain_power;

    protected override Template TargetParticlesTemplate => PowerParticleEffects.Shocked;
}

/// <summary>Power that turns the owner's land into mud. Other characters lose health there and sink deeper and deeper.</summary>
public sealed class MuddyTerrainPower : DamageZonePower
{
    const float RiseSeconds = 0.15f;

    static readonly Colour Mud = "#6B4423";

    static readonly ParticleSpray Bubbles = new(
        ParticleSprays.MakeDropParticles(size: (0.4f, 1), speed: 0.2f, life: (0.5f, 1))
    )
    {
        ParticlesPerSecond = 1,
        FixedColour = Mud,
    };

    static readonly Template Splashes = ParticleSprays.MakeGroundEffectTemplate(
        new ParticleSpray(
            ParticleSprays.MakeDropParticles(size: (0.25f, 0.5f), speed: (1, 3), life: (0.3f, 0.6f))
        )
        {
            ParticlesPerSecond = 20,
            Radius = 0.8f,
            FixedColour = Mud,
        }
    );

    public MuddyTerrainPower(CharacterController character, DamageZonePowerSettings settings)
        : base(character, settings) => OwnLandEffect = new(Owner, Mud, Bubbles);

    public override PowerType Type => PowerType.MuddyTerrain;

    protected override DeathReason DeathReason => DeathReason.muddy_terrain_power;

    protected override Template TargetParticlesTemplate => Splashes;

    protected override void ApplyEffect(Player other, float deltaTime)
    {
        base.ApplyEffect(other, deltaTime);
        if (!other.IsDead)
            other
                .SkinView
                ?.FractionBelowGround =
                    1 - CharacterHealthController.GetOrAdd(other).HealthFraction;
    }

    protected override void RemoveEffect(Player other)
    {
        base.RemoveEffect(other);
        if (other.SkinView is { FractionBelowGround: > 0 } view)
            Tweens
                .FromTo(view.FractionBelowGround, 0, RiseSeconds, depth =>
                    view.FractionBelowGround = depth
                )
                .Ease(Ease.OutBounce)
                .WithTarget(other);
    }
}
