namespace Tolva2.Configuration;

/// <summary>Switch for power-ups that lie in the arena.</summary>
public sealed class PickupsConfig() : OptionalFeatureConfig(firstTimeAppearance: 8);

/// <summary>Switch for colour pumps in the arena, which paint land for the character inside.</summary>
public sealed class ColorPumpBuildingConfig() : OptionalFeatureConfig(firstTimeAppearance: 3);

/// <summary>Switch for the rule that characters get the land of bots that they kill.</summary>
public sealed class TakeTerritoryWhenKillingConfig : OptionalFeatureConfig;

/// <summary>Lets characters survive running into their own trail. They lose all land except a small circle around them.</summary>
public sealed class TrailCutForgivenessConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>Makes characters wobble like jelly.</summary>
public sealed class SoftbodyConfig : OptionalFeatureConfig;

/// <summary>Switch for the offer on the home screen to start the next match with a power-up or more land.</summary>
public sealed class EnableStartPowerupsConfig : OptionalFeatureConfig;

/// <summary>Gives the player a small circle of land for each object picked up in the arena.</summary>
public sealed class CollectToSolidifyConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>Resets the player's best score, the largest share of an arena ever owned, in each new country.</summary>
public sealed class BestScorePerCountryConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>Makes all quests ask for the same: the whole country in one match.</summary>
public sealed class InstantWinQuestsConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>Keeps the screen from turning off while the game runs.</summary>
public sealed class ScreenAlwaysOnConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>Makes the message about a lost connection look like a message of the operating system.</summary>
public sealed class FlightModeNativePopupConfig : OptionalFeatureConfig;

[UnusedSettings(Reason = "the game shows no advertisements")]
public sealed class InterstitialConditionsANDConfig() : OptionalFeatureConfig(isEnabled: false);

[UnusedSettings(Reason = "the game has no lives to upgrade")]
public sealed class DisabledLivesUpgradeConfig : OptionalFeatureConfig;

/// <summary>The first launch begins with a match instead of the home screen.</summary>
public sealed class SkipMainMenuConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>Switch for the newer look of the weekly ladder of rewards.</summary>
public sealed class EndlessRewardsReskinConfig : OptionalFeatureConfig;

/// <summary>Gives tickets an outline while they fly to the balances at the top of the screen.</summary>
public sealed class UIVFXConfig : OptionalFeatureConfig;

/// <summary>Gives land a raised rim.</summary>
public sealed class RoundPaintedZoneConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>Switch for effects on land that changes its owner or disappears.</summary>
public sealed class ZoneTransitionVfxConfig : OptionalFeatureConfig;

/// <summary>Switch for the shadows of characters.</summary>
public sealed class GameplayShadowsConfig : OptionalFeatureConfig;

/// <summary>Hides offers that cost a short wait while they are unavailable, and shows a message if one fails.</summary>
public sealed class RvUxImprovementsConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>Switch for an advertising banner below menus. The game never shows one: testers only see when it would.</summary>
public sealed class UIBannerConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>Switch for an advertising banner below a match. The game never shows one: testers only see when it would.</summary>
public sealed class InGameBannerConfig : OptionalFeatureConfig;

[UnusedSettings(Reason = "TimeProvider chooses the clock by itself")]
public sealed class SafeDateConfig : OptionalFeatureConfig;
