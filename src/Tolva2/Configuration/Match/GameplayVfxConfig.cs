namespace Tolva2.Configuration;

/// <summary>Switches for visual effects during a match.</summary>
[UnusedSettings(
    nameof(IsNewPumpTower),
    nameof(IsDeathVFXV2Enabled),
    nameof(IsSkinTrailVFXEnabled),
    Reason = "colour pumps, deaths and the trails of skins have only one look"
)]
public sealed class GameplayVfxConfig : OptionalFeatureConfig
{
    public bool IsNewPumpTower = false;
    public bool IsCameraKillEffectEnabled = false;
    public bool IsTrailV2Enabled = false;
    public bool IsOutsideZoneVFXEnabled = false;
    public bool IsDeathVFXV2Enabled = false;

    /// <summary>Whether objects that the player can pick up in the arena have rotating rays of light behind them.</summary>
    public bool IsCollectablesV2Enabled = false;
    public bool IsKillToastsEnabled = true;
    public bool IsToastsRepositioning = false;
    public bool IsPowerUpAnnouncementText = false;
    public bool IsSkinTrailVFXEnabled = true;
    public bool IsPlayerVFXEnabled = true;

    /// <summary>New land up to this area has the small effect, in square world units.</summary>
    public float PlayerVFXMinAmount = 28;

    /// <summary>New land above this area has the large effect, in square world units.</summary>
    public float PlayerVFXMaxAmount = 450;
    public bool IsZoneVFXV3 = false;
    public bool IsSpawnReviveVFXV3 = false;
    public bool IsPaintParticlesEnabled = true;
    public bool IsOrbCollectVFXEnabled = true;
}
