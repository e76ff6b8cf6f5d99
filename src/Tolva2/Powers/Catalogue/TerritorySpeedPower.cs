using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Powers;

public sealed class TerritorySpeedPowerSettings : PowerSettingsBase
{
    [JsonProperty("m")]
    public float Multiplier { get; init; } = 1.3f;

    public override string UpgradableParameterValue => Format(Multiplier);
}

/// <summary>Base class for powers that make their owner faster either on land or outside all land.</summary>
public abstract class TerritorySpeedPower : PowerBase<TerritorySpeedPowerSettings>
{
    const float SmoothSeconds = 1;

    readonly SpeedChange _speed = new();
    readonly PlayerVfxInstanceView _stars;
    readonly bool _isFasterOnPaintedLand;

    protected TerritorySpeedPower(
        CharacterController character,
        TerritorySpeedPowerSettings settings,
        bool isFasterOnPaintedLand
    )
        : base(character, settings)
    {
        _isFasterOnPaintedLand = isFasterOnPaintedLand;
        _stars = AddParticles(character, PowerParticleEffects.Stars);
        Owner.EnteredZone += OnEnteredZone;
        Owner.ExitedZone += OnExitedZone;
    }

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected override void OnPowerActivated(bool isActive) =>
        SetSpeedBoostEnabled(isActive && Owner.IsPlayerInZone == _isFasterOnPaintedLand);

    protected override void OnPowerUpdated(float deltaTime)
    {
        if (_isFasterOnPaintedLand)
            _stars.SetColor(Owner.CurrentZone?.Color ?? Character.MainColor);
    }

    protected internal override void OnPowerDestroyed()
    {
        Owner.EnteredZone -= OnEnteredZone;
        Owner.ExitedZone -= OnExitedZone;
    }

    void OnEnteredZone(IPlayer player, bool isOwnZone)
    {
        if (IsActive)
            SetSpeedBoostEnabled(_isFasterOnPaintedLand);
    }

    /// <summary>Changes the speed one frame later, and only if the owner has not entered other land by then.</summary>
    void OnExitedZone(IPlayer player, bool isOwnZone) =>
        DelayedCall.NextFrame(
            () =>
            {
                if (IsActive && player.CurrentZone is null)
                    SetSpeedBoostEnabled(!_isFasterOnPaintedLand);
            },
            owner: Character
        );

    void SetSpeedBoostEnabled(bool isEnabled)
    {
        _stars.SetEmissionEnabled(isEnabled);
        if (isEnabled)
            _speed.Begin(Owner.SpeedModel, Settings.Multiplier, SmoothSeconds);
        else
            _speed.End(SmoothSeconds);
    }
}

/// <summary>Power that makes its owner faster on land, no matter whose land it is.</summary>
public sealed class FasterInPaintedTerritoryPower(
    CharacterController character,
    TerritorySpeedPowerSettings settings
) : TerritorySpeedPower(character, settings, isFasterOnPaintedLand: true)
{
    public override PowerType Type => PowerType.FasterInPaintedTerritory;
}

/// <summary>Power that makes its owner faster where nobody has land.</summary>
public sealed class FasterInNeutralTerritoryPower(
    CharacterController character,
    TerritorySpeedPowerSettings settings
) : TerritorySpeedPower(character, settings, isFasterOnPaintedLand: false)
{
    public override PowerType Type => PowerType.FasterInNeutralTerritory;
}
