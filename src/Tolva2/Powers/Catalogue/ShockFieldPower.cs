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

    public override string UpgradableParameterValue => Format(Radius, "0.#");
}

/// <summary>Kills whoever touches the ring around it.</summary>
public sealed class ShockFieldPower : PowerBase<ShockFieldPowerSettings>
{
    /// <summary>Rings that run from its middle to its rim, one after the other.</summary>
    const float RingSeconds = 0.4f;
    const float RingsPerSecond = 5;

    ColoredAreaOfEffectView _ring = null!;
    PlayerVfxInstanceView _pulse = null!;
    DeadlyCircle _touch = null!;

    public override PowerType Type => PowerType.ShockField;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected override void OnPowerInitialized()
    {
        _ring = AddArea();
        _ring.Setup(Palette.Danger);
        _pulse = AddEffect(
            MatchEffects.Wake(
                MatchEffects.Ring(size: 2 * Settings.Radius, RingSeconds) with
                {
                    Burst = 0,
                    Rate = RingsPerSecond,
                    Colour = Palette.Danger,
                }
            )
        );
        _touch = new(Owner, DeathReason.shock_field_power);
    }

    protected internal override void OnChargeComplete() => ShowPreview(Settings.Radius);

    protected override void OnPowerActivated(bool isActive)
    {
        _pulse.SetEmissionEnabled(isActive);
        if (isActive)
            _ring.SetScale(Settings.Radius);
        else
            _ring.ResetScale();
    }

    /// <summary>Its ring hides with its owner, and kills nobody then.</summary>
    protected override void OnPowerUpdated(float deltaTime)
    {
        if (!Owner.IsPumping)
            _touch.Touch(Owner.Position.XY(), Settings.Radius);
    }
}
