namespace Tolva2.Configuration;

/// <summary>Which effects a match shows.</summary>
[UnusedSettings(
    nameof(IsNewPumpTower),
    nameof(IsDeathVFXV2Enabled),
    nameof(IsSkinTrailVFXEnabled),
    Reason = "they have one look each"
)]
public sealed class GameplayVfxConfig : OptionalFeatureConfig
{
    public bool IsNewPumpTower = false;
    public bool IsCameraKillEffectEnabled = false;
    public bool IsTrailV2Enabled = false;
    public bool IsOutsideZoneVFXEnabled = false;
    public bool IsDeathVFXV2Enabled = false;

    /// <summary>Rays turn behind whatever lies in the arena to be taken.</summary>
    public bool IsCollectablesV2Enabled = false;
    public bool IsKillToastsEnabled = true;
    public bool IsToastsRepositioning = false;
    public bool IsPowerUpAnnouncementText = false;
    public bool IsSkinTrailVFXEnabled = true;
    public bool IsPlayerVFXEnabled = true;

    /// <summary>Gains up to this area, in square arena units, have the small effect.</summary>
    public float PlayerVFXMinAmount = 28;

    /// <summary>Gains above this area have the big effect.</summary>
    public float PlayerVFXMaxAmount = 450;
    public bool IsZoneVFXV3 = false;
    public bool IsSpawnReviveVFXV3 = false;
    public bool IsPaintParticlesEnabled = true;
    public bool IsOrbCollectVFXEnabled = true;
}
