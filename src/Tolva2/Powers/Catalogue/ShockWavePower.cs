using Newtonsoft.Json;
using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Geometry;
using Tolva2.Match;
using static Tolva2.Match.GameplayContainerController;

namespace Tolva2.Powers;

public sealed class ShockWavePowerSettings : PowerSettingsBase
{
    [JsonProperty("r")]
    public float Radius { get; init; }

    /// <summary>Seconds until the wave reaches its full radius.</summary>
    [JsonProperty("d")]
    public float Duration { get; init; }

    public override string UpgradableParameterValue => Format(Radius, decimals: 1);
}

/// <summary>Power that sends out a wave. The wave kills other characters and removes their land.</summary>
public sealed class ShockWavePower(CharacterController character, ShockWavePowerSettings settings)
    : PowerBase<ShockWavePowerSettings>(character, settings)
{
    readonly ShockWaveView _wave = new SceneObject(
        "Shock Wave",
        ServiceController
            .Get<GameplayContainerController>()
            .GetContainer(ContainerEnum.Player, character.Player.ID)
    ).Add(new ShockWaveView(character.Player, settings.Radius, settings.Duration));

    public override PowerType Type => PowerType.ShockWave;

    public override PowerEffectType EffectType => PowerEffectType.Instance;

    protected internal override void OnChargeComplete() => ShowRangePreview(Settings.Radius);

    protected override void OnPowerActivated(bool isActive)
    {
        if (!isActive || Settings.Radius <= 0 || Settings.Duration <= 0)
            return;
        _wave.StartSpreading(Owner.Position, Owner.LandColour);
        PaintLandUnderOwner();
    }

    protected internal override void OnPowerDestroyed() => _wave.AliveOrNull()?.Object.Destroy();
}

/// <summary>Wave that kills other characters as it spreads, and removes their land at its full radius.</summary>
public sealed class ShockWaveView(PlayerBase owner, float radius, float duration)
    : ExpandingWaveView(owner, radius, duration)
{
    protected override void OnCreated()
    {
        base.OnCreated();
        Object.Add(
            new PowerKillerCollider
            {
                Owner = Owner,
                DeathReason = DeathReason.shock_wave_power,
                TakesOnlyConnectedLand = true,
            }
        );
    }

    protected override void OnFullRadiusReached()
    {
        var centre = Position.XY();
        if (Owner is Player { IsDead: false } attacker)
            attacker.CutZones(
                ShieldedAreaHelpers.CutShieldedAreasFromArea(
                    centre,
                    Radius,
                    VectorExtends.GetCirclePoints(centre, Radius),
                    attacker.ID
                )
            );
    }
}
