using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Powers;

public sealed class TerritoryViscosityPowerSettings : PowerSettingsBase
{
    /// <summary>Others are so many times as slow.</summary>
    [JsonProperty("vi")]
    public float Viscosity { get; init; } = 1.3f;

    public override string UpgradableParameterValue => Format(Viscosity);
}

/// <summary>Others run and turn slowly in the own land.</summary>
public sealed class TerritoryViscosityPower : AreaOfEffectPower<TerritoryViscosityPowerSettings>
{
    static readonly Colour Syrup = "#7A3FC4";

    static readonly ParticleSpray Bubbles = new(
        MatchParticleEffects.MakePuffParticles(size: (0.4f, 0.9f), speed: 0.3f, life: (0.7f, 1.3f))
    )
    {
        ParticlesPerSecond = 1,
        ExtraLightness = (0.2f, 0.6f),
    };

    static readonly Template Drips = MatchParticleEffects.MakeGroundEffectTemplate(
        new ParticleSpray(
            MatchParticleEffects.MakeDropParticles(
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

    public override PowerType Type => PowerType.TerritoryViscosity;

    protected override Template TargetParticlesTemplate => Drips;

    protected override void OnPowerInitialized() => OwnLandEffect = new(Owner, Syrup, Bubbles);

    /// <summary>Whoever comes right from other tough land is slow already, until it has left that.</summary>
    protected override void ApplyEffect(Player other, float deltaTime)
    {
        if (other.ViscosityEffectId != PlayerSpeedModel.None || Settings.Viscosity <= 0)
            return;
        var factor = 1 / Settings.Viscosity;
        other.ViscosityEffectId = other.SpeedModel.AddMultiplier(factor, factor);
    }

    protected override void Release(Player other)
    {
        if (other.SpeedModel.HasMultiplier(other.ViscosityEffectId))
            other.SpeedModel.RemoveMultiplier(other.ViscosityEffectId);
        other.ViscosityEffectId = PlayerSpeedModel.None;
    }
}
