namespace Tolva2.Audio;

/// <summary>Occasions on which the gamepad vibrates. data/haptics.json contains the vibration for each.</summary>
public enum HapticGroups
{
    UiDefaultClick = 0,
    UiFail = 1,
    Die = 2,
    Kill = 3,
    Unlock = 4,
    Paint = 6,
    Impact = 7,
    Heartbeat = 8,
    MoveThroughZone = 9,
    Fever = 10,
    None = 12,
    Currency = 13,
    UiNavigateClick = 14,
    UiCtaClick = 15,
    PumpTowerPump = 16,
    Confetti = 17,
    UiSmallImpact = 18,
    PaintbucketAppear = 19,
    HealthbarTick = 20,
    GameplayPickupSmall = 21,
    GameplayPickupLarge = 22,
}
