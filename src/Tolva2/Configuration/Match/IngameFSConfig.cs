namespace Tolva2.Configuration;

/// <summary>Settings for breaks during a match, in which the player gets a power-up for waiting a few seconds.</summary>
[UnusedSettings(
    nameof(UseGates),
    nameof(SecondBetweenGates),
    nameof(HasPercentTrigger),
    nameof(PercentTrigger),
    nameof(RewardBonus),
    nameof(DisableForSpenders),
    nameof(PowerUpOrder),
    nameof(CurrentPowerupCounter),
    Reason = "only kills lead to these breaks, and the power-up is random"
)]
public sealed class IngameFSConfig : FeatureConfig
{
    public bool UseIngameFS = true;
    public bool UseGates = false;
    public int SecondBetweenGates = 60;
    public bool HasTriggerFromKill = true;

    /// <summary>How many characters the player has to kill between two breaks.</summary>
    [Limits(1)]
    public int KillTrigger = 3;
    public bool HasPercentTrigger = false;
    public float PercentTrigger = 1;
    public bool RewardBonus = true;
    public bool DisableForSpenders = false;
    public int[] PowerUpOrder = [];
    public int CurrentPowerupCounter = 0;

    public override bool GetIsEnabledValue() => UseIngameFS;
}
