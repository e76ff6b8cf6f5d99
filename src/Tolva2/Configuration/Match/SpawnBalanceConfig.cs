namespace Tolva2.Configuration;

/// <summary>How many objects of each kind appear in the arena during a match. 0.5 means one in every second match.</summary>
[UnusedSettings(
    nameof(GemsFirstTimeAppearance),
    nameof(GemsPerGame),
    nameof(FreeSkinPerGame),
    Reason = "no gems or skins lie in the arena"
)]
public sealed class SpawnBalanceConfig : OptionalFeatureConfig
{
    /// <summary>Smallest distance between two objects that lie in the arena, in world units.</summary>
    public float MinimumDistance = 20;
    public int GemsFirstTimeAppearance = 0;
    public float GemsPerGame = 0;
    public float PumpTowerPerGame = 5;

    /// <summary>Number of keys per match. Only used if <see cref="KeySpawnLogicConfig"/> is off.</summary>
    public float KeysPerGame = 0.5f;
    public float FreeSkinPerGame = 0;

    /// <summary>Number of power-ups per match. Only used in matches without prizes for owning land.</summary>
    public float PowerUpsPerGame = 3;
}
