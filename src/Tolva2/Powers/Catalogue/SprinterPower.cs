using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Powers;

public sealed class SprinterPowerSettings : PowerSettingsBase
{
    [JsonProperty("m")]
    public float Multiplier { get; init; }

    public override string UpgradableParameterValue => Format(Multiplier);
}

/// <summary>Power that makes its owner run faster everywhere.</summary>
public sealed class SprinterPower(CharacterController character, SprinterPowerSettings settings)
    : PowerBase<SprinterPowerSettings>(character, settings)
{
    const float SmoothSeconds = 0.2f;

    readonly SpeedChange _speed = new();

    readonly PlayerVfxInstanceView _stars = AddParticles(character, PowerParticleEffects.Stars);

    public override PowerType Type => PowerType.Sprinter;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected override void OnPowerActivated(bool isActive)
    {
        _stars.SetEmissionEnabled(isActive);
        if (isActive)
            _speed.Begin(Owner.SpeedModel, Settings.Multiplier, SmoothSeconds);
        else
            _speed.End(SmoothSeconds);
    }
}
