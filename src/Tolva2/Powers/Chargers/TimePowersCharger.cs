using Tolva2.Characters;
using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>Charges the powers while time passes.</summary>
public class TimePowersCharger(CharacterController character) : IPowersCharger
{
    readonly float _requiredSeconds = GetRequiredSeconds(character.Config);

    float _elapsed;

    public float Multiplier { get; set; } = 1;

    PowersController Powers => character.PowerController;

    public void Update()
    {
        if (character.Player is not { IsStarted: true, IsDead: false } player)
            return;
        if (Powers.IsActive || Powers.IsCharged)
        {
            _elapsed = 0;
            return;
        }
        if (!CanChargePowers(player))
            return;
        _elapsed += Clock.Delta * Multiplier;
        Powers.SetPowersCharge(_elapsed < _requiredSeconds ? _elapsed / _requiredSeconds : 1);
    }

    public void Reset()
    {
        _elapsed = 0;
        Powers.SetPowersCharge(0);
    }

    public void Dispose() { }

    /// <summary>Return false to pause the charging.</summary>
    protected virtual bool CanChargePowers(PlayerBase player) => true;

    static float GetRequiredSeconds(CharacterConfig character)
    {
        var overrideSeconds = FeatureManager
            .Configuration
            .CharacterPowers
            .Config
            .RequiredTimeOverride;
        return overrideSeconds > 0 ? overrideSeconds : character.ChargeRequirement;
    }
}

/// <summary>Charges the powers while the character is outside its own land. At home, the charge stays as it is.</summary>
public sealed class OutsideTerritoryPowersCharger(CharacterController character)
    : TimePowersCharger(character)
{
    protected override bool CanChargePowers(PlayerBase player) =>
        !player.IsPlayerInZone || player.IsInEnemyZone;
}
