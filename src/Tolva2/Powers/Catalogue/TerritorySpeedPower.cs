using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Match;

namespace Tolva2.Powers;

public sealed class TerritorySpeedPowerSettings : PowerSettingsBase
{
    [JsonProperty("m")]
    public float Multiplier { get; init; } = 1.3f;

    public override string UpgradableParameterValue => Format(Multiplier);
}

/// <summary>Base class for powers that make their owner faster either on land or outside all land.</summary>
public abstract class TerritorySpeedPower(bool isFasterOnPaintedLand)
    : PowerBase<TerritorySpeedPowerSettings>
{
    const float SmoothSeconds = 1;

    readonly SpeedChange _speed = new();

    SpeedLinesView _speedLines = null!;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected override void OnPowerInitialized()
    {
        _speedLines = AddSpeedLinesToOwner();
        Owner.EnteredZone += OnEnteredZone;
        Owner.ExitedZone += OnExitedZone;
    }

    protected override void OnPowerActivated(bool isActive) =>
        SetSpeedBoostEnabled(isActive && Owner.IsPlayerInZone == isFasterOnPaintedLand);

    protected internal override void OnPowerDestroyed()
    {
        Owner.EnteredZone -= OnEnteredZone;
        Owner.ExitedZone -= OnExitedZone;
    }

    void OnEnteredZone(IPlayer player, bool isOwnZone)
    {
        // The speed lines take the colour of the land even while the power is inactive, because it may start on this land.
        if (isFasterOnPaintedLand)
            _speedLines.SetColor(player.CurrentZone?.Color ?? Character.MainColor);
        if (IsActive)
            SetSpeedBoostEnabled(isFasterOnPaintedLand);
    }

    /// <summary>Changes the speed one frame later, and only if the owner has not entered other land by then.</summary>
    void OnExitedZone(IPlayer player, bool isOwnZone) =>
        DelayedCall.NextFrame(
            () =>
            {
                if (IsActive && player.CurrentZone is null)
                    SetSpeedBoostEnabled(!isFasterOnPaintedLand);
            },
            owner: Character
        );

    void SetSpeedBoostEnabled(bool isEnabled)
    {
        _speedLines.SetEmissionEnabled(isEnabled);
        if (isEnabled)
            _speed.Begin(Owner.SpeedModel, Settings.Multiplier, SmoothSeconds);
        else
            _speed.End(SmoothSeconds);
    }
}

/// <summary>Power that makes its owner faster on land, no matter whose land it is.</summary>
public sealed class FasterInPaintedTerritoryPower()
    : TerritorySpeedPower(isFasterOnPaintedLand: true)
{
    public override PowerType Type => PowerType.FasterInPaintedTerritory;
}

/// <summary>Power that makes its owner faster where nobody has land.</summary>
public sealed class FasterInNeutralTerritoryPower()
    : TerritorySpeedPower(isFasterOnPaintedLand: false)
{
    public override PowerType Type => PowerType.FasterInNeutralTerritory;
}
