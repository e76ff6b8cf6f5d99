namespace Tolva2.Configuration;

/// <summary>Victims follow their killer as wagons. Only the switch is followed.</summary>
public sealed class EnemyTrainConfig : SwitchConfig
{
    public float BaseRadius = 6.66f;
    public float RadiusIncrementPerEnemy = 0.3f;
    public int MaximumEnemiesConsumption = 10;
    public bool UseFakeZone = true;
}
