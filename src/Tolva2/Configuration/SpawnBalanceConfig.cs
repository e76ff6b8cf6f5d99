namespace Tolva2.Configuration;

/// <summary>What lies in the arena, and how much of it a match.</summary>
[UnusedSettings(
    nameof(GemsFirstTimeAppearance),
    nameof(GemsPerGame),
    nameof(FreeSkinPerGame),
    Reason = "gems and skins do not lie in the arena"
)]
public sealed class SpawnBalanceConfig : OptionalFeatureConfig
{
    /// <summary>Between two things, in arena units.</summary>
    public float MinimumDistance = 20;
    public int GemsFirstTimeAppearance = 0;
    public float GemsPerGame = 0;
    public float PumpTowerPerGame = 5;

    /// <summary>Where keys do not follow a rule of their own.</summary>
    public float KeysPerGame = 0.5f;
    public float FreeSkinPerGame = 0;

    /// <summary>Where no prizes stand on the way of a match.</summary>
    public float PowerUpsPerGame = 3;
}
