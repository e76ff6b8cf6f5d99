using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>Base class for powers that take health from other characters in an area until they die.</summary>
public abstract class DamageOverTimePower<TSettings>(
    CharacterController character,
    TSettings settings
) : AreaOfEffectPower<TSettings>(character, settings), ICharacterHealthListener
    where TSettings : PowerSettingsBase
{
    protected abstract DeathReason DeathReason { get; }

    /// <summary>Health that a character loses per second, in percent of full health.</summary>
    protected abstract float DamagePerSecond { get; }

    public virtual void OnHealthDepleted(PlayerBase player) =>
        player.Die(deathReason: DeathReason, killer: Owner);

    protected override void ApplyEffect(Player other, float deltaTime) =>
        CharacterHealthController.GetOrAdd(other).RemoveHealth(this, DamagePerSecond * deltaTime);

    protected override void RemoveEffect(Player other) =>
        CharacterHealthController.GetOrAdd(other).RemoveListener(this);
}
