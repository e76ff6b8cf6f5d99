using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Powers;

public sealed class ExplorerPowerSettings : PowerSettingsBase
{
    /// <summary>How much the speed factor grows with each world unit of distance.</summary>
    [JsonProperty("sp")]
    public float SpeedIncrement { get; init; } = 0.05f;

    /// <summary>Distance in world units from which on the speed stops growing, or 0 for no limit.</summary>
    [JsonProperty("dc")]
    public int DistanceCap { get; init; } = 50;

    [JsonProperty("ep")]
    public bool DisabledInEnemyPaint { get; init; } = true;

    /// <summary>The highest speed factor. Without a distance limit, the factor at a distance of 1 world unit.</summary>
    public override string UpgradableParameterValue =>
        Format(1 + Math.Max(DistanceCap, 1) * SpeedIncrement);
}

/// <summary>Power that makes its owner run faster, the farther it is from the point where it left its land.</summary>
public sealed class ExplorerPower(CharacterController character, ExplorerPowerSettings settings)
    : PowerBase<ExplorerPowerSettings>(character, settings)
{
    readonly SpeedChange _speed = new();

    readonly PlayerVfxInstanceView _stars = AddParticles(character, PowerParticleEffects.Stars);

    public override PowerType Type => PowerType.Explorer;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    bool CanSpeedUpHere =>
        !Owner.IsPlayerInZone && !(Owner.IsInEnemyZone && Settings.DisabledInEnemyPaint);

    protected override void OnPowerActivated(bool isActive) =>
        SetSpeedBoostEnabled(isActive && CanSpeedUpHere);

    protected override void OnPowerUpdated(float deltaTime)
    {
        if (_speed.IsOn != CanSpeedUpHere)
            SetSpeedBoostEnabled(CanSpeedUpHere);
        _speed.Change(CalculateSpeedBoost());
    }

    void SetSpeedBoostEnabled(bool isEnabled)
    {
        _stars.SetEmissionEnabled(isEnabled);
        if (isEnabled)
            _speed.Begin(Owner.SpeedModel, CalculateSpeedBoost(), smoothSeconds: 0);
        else
            _speed.End();
    }

    float CalculateSpeedBoost()
    {
        if (Owner.Points.Count == 0)
            return 1;
        var distance = Vector2.Distance(OwnerPosition, Owner.Points[0]);
        if (Settings.DistanceCap > 0)
            distance = MathF.Min(distance, Settings.DistanceCap);
        return 1 + distance * Settings.SpeedIncrement;
    }
}
