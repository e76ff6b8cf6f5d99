using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Powers;

public sealed class TerritoryViscosityPowerSettings : PowerSettingsBase
{
    /// <summary>By what factor other characters are slowed down: 2 means half their speed.</summary>
    [JsonProperty("vi")]
    public float Viscosity { get; init; } = 1.3f;

    public override string UpgradableParameterValue => Format(Viscosity);
}

/// <summary>Power that makes other characters run and turn more slowly on the owner's land.</summary>
public sealed class TerritoryViscosityPower : AreaOfEffectPower<TerritoryViscosityPowerSettings>
{
    static readonly Colour Syrup = "#7A3FC4";

    static readonly ParticleSpray Bubbles = new(
        ParticleSprays.MakePuffParticles(size: (0.4f, 0.9f), speed: 0.3f, life: (0.7f, 1.3f))
    )
    {
        ParticlesPerSecond = 1,
        ExtraLightness = (0.2f, 0.6f),
    };

    static readonly Template Drips = ParticleSprays.MakeGroundEffectTemplate(
        new ParticleSpray(
            ParticleSprays.MakeDropParticles(
                size: (0.3f, 0.6f),
                speed: (0.2f, 1),
                life: (0.5f, 0.9f)
            )
        )
        {
            ParticlesPerSecond = 18,
            Radius = 0.7f,
        }
    );

    public TerritoryViscosityPower(
        CharacterController character,
        TerritoryViscosityPowerSettings settings
    )
        : base(character, settings) => OwnLandEffect = new(Owner, Syrup, Bubbles);

    public override PowerType Type => PowerType.TerritoryViscosity;

    protected override Template TargetParticlesTemplate => Drips;

    /// <summary>Does nothing while another owner's land still slows the character down: the effects must not add up.</summary>
    protected override void ApplyEffect(Player other, float deltaTime)
    {
        if (other.ViscosityEffectId != PlayerSpeedModel.None || Settings.Viscosity <= 0)
            return;
        var factor = 1 / Settings.Viscosity;
        other.ViscosityEffectId = other.SpeedModel.AddMultiplier(factor, factor);
    }

    protected override void RemoveEffect(Player other)
    {
        if (other.SpeedModel.HasMultiplier(other.ViscosityEffectId))
            other.SpeedModel.RemoveMultiplier(other.ViscosityEffectId);
        other.ViscosityEffectId = PlayerSpeedModel.None;
    }
}
