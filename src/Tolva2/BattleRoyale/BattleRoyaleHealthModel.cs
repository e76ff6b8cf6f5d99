namespace Tolva2.BattleRoyale;

/// <summary>Health of a character, which decreases in the lava. Outside, it is full again at once.</summary>
public sealed class BattleRoyaleHealthModel
{
    float _delay;
    float _healthTime;

    /// <summary>Whether the lava is hurting the character now.</summary>
    public bool IsBurning { get; private set; }

    /// <summary>Remaining health, from 0 to 1.</summary>
    public float HealthFraction =>
        Math.Clamp(_healthTime / Config.DangerDeathDurationSeconds, 0, 1);

    static BattleRoyaleConfig Config => FeatureManager.Configuration.BattleRoyale.Config;

    public BattleRoyaleHealthModel() => ResetHealth();

    /// <summary>Updates the health once per frame. Returns false if the character has no health left.</summary>
    public bool Update(bool isInDangerZone, float seconds)
    {
        if (!isInDangerZone)
            ResetHealth();
        else if (IsBurning)
            _healthTime -= seconds;
        else
            IsBurning = (_delay -= seconds) <= 0;
        return _healthTime > 0;
    }

    public void ResetHealth() =>
        (IsBurning, _delay, _healthTime) = (
            false,
            Config.DangerDamageDelaySeconds,
            Config.DangerDeathDurationSeconds
        );
}
