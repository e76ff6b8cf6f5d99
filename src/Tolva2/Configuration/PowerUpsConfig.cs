namespace Tolva2.Configuration;

/// <summary>How long power-ups last, and what their upgrades cost.</summary>
[UnusedSettings(
    nameof(StartScreenPowerup),
    nameof(FreeReward),
    nameof(FSReward),
    nameof(RVReward),
    Reason = "the home screen offers every power-up, one at a time"
)]
public sealed class PowerUpsConfig()
    : OptionalFeatureConfig(firstTimeAppearance: 8),
        IEconomyFeature
{
    /// <summary>Without that, none comes into a match.</summary>
    public bool PowerUpsActive = true;

    /// <summary>How a shield looks; after the last one the first comes again.</summary>
    public int DefenceChoice = 0;

    /// <summary>So many times as fast.</summary>
    public float FeverSpeed = 2;

    [Limits(-1)]
    public int StartScreenPowerup = -1;

    /// <summary>Each tier adds the increase below, up to the cap; otherwise tiers say themselves what they add.</summary>
    public bool UseIncreaseByUpgrades = false;
    public int FeverTimer = 10;
    public int FeverTimerIncreaseBy = 1;
    public int FeverTimerCap = 21;
    public int DefenceTimer = 10;
    public int DefenceTimerIncreaseBy = 1;
    public int DefenceTimerCap = 21;
    public int EagleTimer = 10;
    public int EagleTimerIncreaseBy = 1;
    public int EagleTimerCap = 21;
    public int FreeReward = 1;
    public int FSReward = 2;
    public int RVReward = 3;

    /// <summary>Upgrades below this price can be paid with a break or a ticket.</summary>
    public int CanSkipCostWithRvThreshold = 301;

    [Limits(-1)]
    public int ForceHideStartBiggerAfter = -1;

    /// <summary>The price of each tier in turn, as below.</summary>
    public string[] FeverUpgradeSinks =
    [
        "co_11",
        "co_13",
        "co_14",
        "co_16",
        "co_21",
        "co_22",
        "co_23",
        "co_24",
    ];
    public string[] ShieldUpgradeSinks =
    [
        "co_13",
        "co_14",
        "co_16",
        "co_21",
        "co_22",
        "co_23",
        "co_24",
        "co_42",
    ];
    public string[] VisionUpgradeSinks =
    [
        "co_04",
        "co_05",
        "co_08",
        "co_10",
        "co_12",
        "co_15",
        "co_16",
        "co_18",
    ];
    public string[] BonusTerritoryUpgradeSinks =
    [
        "co_18",
        "co_21",
        "co_22",
        "co_43",
        "co_23",
        "co_24",
        "co_42",
        "co_25",
    ];

    public override bool GetIsEnabledValue() => IsEnabled && PowerUpsActive;

    IEnumerable<string> IEconomyFeature.DebugSinkIds =>
        [
            .. FeverUpgradeSinks,
            .. ShieldUpgradeSinks,
            .. VisionUpgradeSinks,
            .. BonusTerritoryUpgradeSinks,
        ];
}
