namespace Tolva2.Configuration;

/// <summary>Power-ups lie in the arena.</summary>
public sealed class PickupsConfig() : OptionalFeatureConfig(firstTimeAppearance: 8);

/// <summary>Colour pumps stand in the arena.</summary>
public sealed class ColorPumpBuildingConfig() : OptionalFeatureConfig(firstTimeAppearance: 3);

/// <summary>The land of a victim goes to its killer.</summary>
public sealed class TakeTerritoryWhenKillingConfig : OptionalFeatureConfig;

/// <summary>Whoever runs over the own trail lives on, with a little new land in place of the old.</summary>
public sealed class TrailCutForgivenessConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>Characters wobble.</summary>
public sealed class SoftbodyConfig : OptionalFeatureConfig;

/// <summary>Some characters start with a power-up or with more land.</summary>
public sealed class EnableStartPowerupsConfig : OptionalFeatureConfig;

/// <summary>Whoever collects something also gets a little land.</summary>
public sealed class CollectToSolidifyConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>The map shows the best share of each country.</summary>
public sealed class BestScorePerCountryConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>A quest asks for nothing but the whole country in one match.</summary>
public sealed class InstantWinQuestsConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>The screen does not go dark while the game runs.</summary>
public sealed class ScreenAlwaysOnConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>The notice of a lost connection looks like one of the system.</summary>
public sealed class FlightModeNativePopupConfig : OptionalFeatureConfig;

[UnusedSettings(Reason = "nothing is advertised")]
public sealed class InterstitialConditionsANDConfig() : OptionalFeatureConfig(isEnabled: false);

[UnusedSettings(Reason = "there are no lives to upgrade")]
public sealed class DisabledLivesUpgradeConfig : OptionalFeatureConfig;

/// <summary>The first launch begins with a match instead of the home screen.</summary>
public sealed class SkipMainMenuConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>The newer look of the ladder of rewards.</summary>
public sealed class EndlessRewardsReskinConfig : OptionalFeatureConfig;

/// <summary>Tickets that fly to the header have a rim.</summary>
public sealed class UIVFXConfig : OptionalFeatureConfig;

/// <summary>Land has a wall around it.</summary>
public sealed class RoundPaintedZoneConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>Land that changes its owner glows.</summary>
public sealed class ZoneTransitionVfxConfig : OptionalFeatureConfig;

/// <summary>Characters throw shadows.</summary>
public sealed class GameplayShadowsConfig : OptionalFeatureConfig;

/// <summary>A slow or failed break says so.</summary>
public sealed class RvUxImprovementsConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>A banner below the menus.</summary>
public sealed class UIBannerConfig() : OptionalFeatureConfig(isEnabled: false);

/// <summary>A banner below the match.</summary>
public sealed class InGameBannerConfig : OptionalFeatureConfig;

[UnusedSettings(Reason = "there is one clock")]
public sealed class SafeDateConfig : OptionalFeatureConfig;
