using Newtonsoft.Json;
using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Powers;

public sealed class ShockFieldPowerSettings : PowerSettingsBase
{
    [JsonProperty("rd")]
    public float Radius { get; init; } = 1.5f;

    public override string UpgradableParameterValue => Format(Radius, decimals: 1);
}

/// <summary>Power that surrounds its owner with a ring that kills all other characters that touch it.</summary>
public sealed class ShockFieldPower(CharacterController character, ShockFieldPowerSettings settings)
    : PowerBase<ShockFieldPowerSettings>(character, settings)
{
    readonly ColoredAreaOfEffectView _ring = AddAreaView(character, isDangerous: true);
    readonly PlayerVfxInstanceView _sparks = AddParticles(character, PowerParticleEffects.Shocked);
    readonly SceneObject _touch = MakeDeadlyDisc(character, settings.Radius);

    public override PowerType Type => PowerType.ShockField;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected internal override void OnChargeComplete() => ShowRangePreview(Settings.Radius);

    protected override void OnPowerActivated(bool isActive)
    {
        _sparks.SetEmissionEnabled(isActive);
        _touch.IsActive = isActive;
        if (isActive)
            _ring.SetScale(Settings.Radius);
        else
            _ring.ResetScale();
    }

    static SceneObject MakeDeadlyDisc(CharacterController character, float radius)
    {
        // EffectsContainer is inactive while the owner hides in a colour pump, so the disc kills nobody then.
        var disc = new SceneObject("Touch", character.EffectsContainer)
        {
            Layer = MatchPhysicsLayers.Power,
            IsActive = false,
        };
        disc.Add(new CircleCollider { Radius = radius });
        disc.Add(
            new PowerKillerCollider
            {
                Owner = character.Player,
                DeathReason = DeathReason.shock_field_power,
            }
        );
        return disc;
    }
}
