namespace Tolva2.Configuration;

/// <summary>How long power-ups last, and what their upgrades cost.</summary>
[UnusedSettings(
    nameof(StartScreenPowerup),
    nameof(FreeReward),
    nameof(FSReward),
    nameof(RVReward),
    Reason = "the home screen offers all power-ups, and the player gets one"
)]
public sealed class PowerUpsConfig()
    : OptionalFeatureConfig(firstTimeAppearance: 8),
        IEconomyFeature
{
    /// <summary>Whether there are power-ups. Unlike IsEnabled, this also removes those that lie in the arena.</summary>
    public bool PowerUpsActive = true;

    /// <summary>Which design the shield power-up has: 0, 1 or 2.</summary>
    public int DefenceChoice = 0;

    /// <summary>Speed of a character during the power-up Fever, as a multiple of its normal speed.</summary>
    public float FeverSpeed = 2;

    [Limits(-1)]
    public int StartScreenPowerup = -1;

    /// <summary>
    /// Whether each upgrade makes a power-up longer by its field "IncreaseBy", up to its field "Cap", both in seconds. Otherwise,
    /// the code of each power-up contains its duration for every upgrade level.
    /// </summary>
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

    /// <summary>Upgrades cheaper than this can also be paid by waiting a few seconds or with a ticket.</summary>
    public int CanSkipCostWithRvThreshold = 301;

    /// <summary>
    /// If the game has heroes: number of matches after which players cannot start with more land. -1 means never.
    /// </summary>
    [Limits(-1)]
    public int ForceHideStartBiggerAfter = -1;

    /// <summary>Price of each upgrade of Fever, as an ID in data/economy.json.</summary>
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

    /// <summary>Price of each upgrade of the shield, as an ID in data/economy.json.</summary>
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

    /// <summary>Price of each upgrade of the wider view, as an ID in data/economy.json.</summary>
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

    /// <summary>Price of each upgrade of the land to start with, as an ID in data/economy.json.</summary>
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
