namespace Tolva2.Configuration;

/// <summary>Makes killed characters follow their killer in a row, like the wagons of a train.</summary>
[UnusedSettings(
    nameof(BaseRadius),
    nameof(RadiusIncrementPerEnemy),
    nameof(MaximumEnemiesConsumption),
    nameof(UseFakeZone),
    Reason = "there is no land around the train"
)]
public sealed class EnemyTrainConfig : OptionalFeatureConfig
{
    public float BaseRadius = 6.66f;
    public float RadiusIncrementPerEnemy = 0.3f;
    public int MaximumEnemiesConsumption = 10;
    public bool UseFakeZone = true;
}
