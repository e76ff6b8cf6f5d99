using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>Whoever stays on this ground loses health, and dies when none is left.</summary>
public abstract class HurtingPower<TSettings> : GroundPower<TSettings>, ICharacterHealthListener
    where TSettings : PowerSettingsBase
{
    protected abstract DeathReason DeathReason { get; }

    /// <summary>In percent of full health.</summary>
    protected abstract float DamagePerSecond { get; }

    public virtual void OnHealthDepleted(PlayerBase player) =>
        player.Die(deathReason: DeathReason, killer: Owner);

    protected override void ActOn(Player other, float deltaTime) =>
        CharacterHealthController.Of(other).RemoveHealth(this, DamagePerSecond * deltaTime);

    protected override void Release(Player other) =>
        CharacterHealthController.Of(other).RemoveListener(this);
}
