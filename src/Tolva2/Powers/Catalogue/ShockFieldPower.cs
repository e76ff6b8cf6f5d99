using Newtonsoft.Json;
using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Powers;

public sealed class ShockFieldPowerSettings : PowerSettingsBase
{
    [JsonProperty("rd")]
    public float Radius { get; init; } = 1.5f;

    public override string UpgradableParameterValue => Format(Radius, decimals: 1);
}

/// <summary>Power that surrounds its owner with a ring that kills all other characters that touch it.</summary>
public sealed class ShockFieldPower : PowerBase<ShockFieldPowerSettings>
{
    ColoredAreaOfEffectView _ring = null!;
    PlayerVfxInstanceView _sparks = null!;
    SceneObject _touch = null!;

    public override PowerType Type => PowerType.ShockField;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected override bool ShowsAreaAsDangerous => true;

    protected override void OnPowerInitialized()
    {
        _ring = AddAreaViewAroundOwner();
        _ring.Setup(Palette.Danger);
        _sparks = AddParticlesToOwner(PowerParticleEffects.Shocked);
        // EffectsContainer is inactive while the owner hides in a colour pump, so the ring kills nobody then.
        _touch = new("Touch", Character.EffectsContainer)
        {
            Layer = MatchPhysicsLayers.Power,
            IsActive = false,
        };
        _touch.Add(new CircleCollider { Radius = Settings.Radius });
        _touch.Add(
            new PowerKillerCollider { Owner = Owner, DeathReason = DeathReason.shock_field_power }
        );
    }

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
}
