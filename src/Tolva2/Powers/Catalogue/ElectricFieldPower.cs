using Newtonsoft.Json;
using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Powers;

public sealed class ElectricFieldPowerSettings : PowerSettingsBase
{
    /// <summary>Health that a character loses per second, in percent of full health.</summary>
    [JsonProperty("dps")]
    public float DamagePerSecond { get; init; }

    [JsonProperty("fr")]
    public float FieldRadius { get; init; }

    public override string UpgradableParameterValue => Format(DamagePerSecond, decimals: 0);
}

/// <summary>Power that surrounds its owner with an electric field, in which other characters lose health.</summary>
public class ElectricFieldPower(CharacterController character, ElectricFieldPowerSettings settings)
    : DamageOverTimePower<ElectricFieldPowerSettings>(character, settings)
{
    const float SparksRate = 60;

    readonly ColoredAreaOfEffectView _field = AddAreaView(character, isDangerous: true);
    readonly PlayerVfxInstanceView _sparks = AddParticles(
        character,
        ParticleSprays.MakeGroundEffectTemplate(
            PowerParticleEffects.Sparks with
            {
                Radius = settings.FieldRadius,
                ParticlesPerSecond = SparksRate,
            }
        )
    );

    public override PowerType Type => PowerType.ElectricField;

    protected override DeathReason DeathReason => DeathReason.electric_field_power;

    protected override float DamagePerSecond => Settings.DamagePerSecond;

    protected override Template TargetParticlesTemplate => PowerParticleEffects.Shocked;

    protected internal override void OnChargeComplete() => ShowRangePreview(Settings.FieldRadius);

    protected override void OnPowerActivated(bool isActive)
    {
        _sparks.SetEmissionEnabled(isActive);
        if (isActive)
            _field.SetScale(Settings.FieldRadius);
        else
            _field.ResetScale();
        base.OnPowerActivated(isActive);
    }

    /// <summary>The field hurts nobody while its owner hides in a colour pump.</summary>
    protected override bool IsInAffectedArea(Player other) =>
        !Owner.IsPumping && other.BodyCollider.IsWithin(Settings.FieldRadius, OwnerPosition);
}

/// <summary>Wider and weaker variant of the electric field. Its kills are reported with a reason of their own.</summary>
public sealed class StaticElectricFieldPower(
    CharacterController character,
    ElectricFieldPowerSettings settings
) : ElectricFieldPower(character, settings)
{
    protected override DeathReason DeathReason => DeathReason.static_electric_field_power;
}
