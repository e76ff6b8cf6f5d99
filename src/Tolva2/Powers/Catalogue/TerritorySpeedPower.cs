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
public abstract class TerritorySpeedPower(bool isForLand) : PowerBase<TerritorySpeedPowerSettings>
{
    const float SmoothSeconds = 1;

    readonly SpeedChange _speed = new();

    RushView _rush = null!;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected override void OnPowerInitialized()
    {
        _rush = AddRush();
        Owner.EnteredZone += OnEnteredZone;
        Owner.ExitedZone += OnExitedZone;
    }

    protected override void OnPowerActivated(bool isActive) =>
        SetFast(isActive && Owner.IsPlayerInZone == isForLand);

    protected internal override void OnPowerDestroyed()
    {
        Owner.EnteredZone -= OnEnteredZone;
        Owner.ExitedZone -= OnExitedZone;
    }

    void OnEnteredZone(IPlayer player, bool isOwn)
    {
        // On land it burns in the colour of that, also when it begins later.
        if (isForLand)
            _rush.SetColor(player.CurrentZone?.Color ?? Character.MainColor);
        if (IsActive)
            SetFast(isForLand);
    }

    /// <summary>It may step from one land right into the next.</summary>
    void OnExitedZone(IPlayer player, bool isOwn) =>
        Call.NextFrame(
            () =>
            {
                if (IsActive && player.CurrentZone is null)
                    SetFast(!isForLand);
            },
            owner: Character
        );

    void SetFast(bool isFast)
    {
        _rush.SetEmissionEnabled(isFast);
        if (isFast)
            _speed.Begin(Owner.SpeedModel, Settings.Multiplier, SmoothSeconds);
        else
            _speed.End(SmoothSeconds);
    }
}

/// <summary>Runs faster on land, whoever owns that.</summary>
public sealed class FasterInPaintedTerritoryPower() : TerritorySpeedPower(isForLand: true)
{
    public override PowerType Type => PowerType.FasterInPaintedTerritory;
}

/// <summary>Runs faster where nobody has land.</summary>
public sealed class FasterInNeutralTerritoryPower() : TerritorySpeedPower(isForLand: false)
{
    public override PowerType Type => PowerType.FasterInNeutralTerritory;
}
