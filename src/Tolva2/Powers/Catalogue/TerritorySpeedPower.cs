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

/// <summary>Runs faster on a certain ground.</summary>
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
        // On land it burns in the colour of that, also when it begins later.
        if (isFasterOnPaintedLand)
            _speedLines.SetColor(player.CurrentZone?.Color ?? Character.MainColor);
        if (IsActive)
            SetSpeedBoostEnabled(isFasterOnPaintedLand);
    }

    /// <summary>It may step from one land right into the next.</summary>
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

/// <summary>Runs faster on land, whoever owns that.</summary>
public sealed class FasterInPaintedTerritoryPower()
    : TerritorySpeedPower(isFasterOnPaintedLand: true)
{
    public override PowerType Type => PowerType.FasterInPaintedTerritory;
}

/// <summary>Runs faster where nobody has land.</summary>
public sealed class FasterInNeutralTerritoryPower()
    : TerritorySpeedPower(isFasterOnPaintedLand: false)
{
    public override PowerType Type => PowerType.FasterInNeutralTerritory;
}
