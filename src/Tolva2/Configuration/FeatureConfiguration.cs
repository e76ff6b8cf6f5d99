namespace Tolva2.Configuration;

/// <summary>All features that have settings.</summary>
public sealed class FeatureConfiguration
{
    public readonly Feature<LimitBotsConfig> LimitBots = new();
    public readonly Feature<PickupsConfig> Pickups = new();
    public readonly Feature<IngameFSConfig> IngameFs = new();
    public readonly Feature<ColorPumpBuildingConfig> ColorPumpBuilding = new();
    public readonly Feature<WorldV3Config> WorldV3 = new();
    public readonly Feature<IAPStoreConfig> IAPStore = new();
    public readonly Feature<LocalNotificationConfig> LocalNotification = new();
    public readonly Feature<DiscordConfig> DiscordConfig = new();
    public readonly Feature<SpecialOfferConfig> SpecialOffer = new();
    public readonly Feature<SkipItsConfig> SkipItsConfig = new();
    public readonly Feature<SkinShopV2Config> SkinShop = new();
    public readonly Feature<TeamBattleConfig> TeamBattle = new();
    public readonly Feature<BattleRoyaleConfig> BattleRoyale = new();
    public readonly Feature<ChestroomV2Config> ChestroomV2 = new();
    public readonly Feature<FSGracePeriodConfig> FSGracePeriodConfig = new();
    public readonly Feature<EnemyTrainConfig> EnemyTrain = new();
    public readonly Feature<GemReviveConfig> GemRevive = new();
    public readonly Feature<GoldenShieldConfig> GoldenShield = new();
    public readonly Feature<PromptPriorityConfig> PromptPriority = new();
    public readonly Feature<GemPowerupConfig> GemPowerup = new();
    public readonly Feature<SpawnBalanceConfig> SpawnBalance = new();
    public readonly Feature<CollectToWinConfig> CollectToWin = new();
    public readonly Feature<EndlessRewardsConfig> EndlessRewards = new();
    public readonly Feature<WorldV3ContinentSegmentationConfig> ContinentSegmentation = new();
    public readonly Feature<KillToWinConfig> KillToWin = new();
    public readonly Feature<ReducedLevelSizeConfig> ReducedLevelSize = new();
    public readonly Feature<FlightModeConfig> PlaneModeBlocker = new();
    public readonly Feature<PaidMinimapConfig> PaidMinimap = new();
    public readonly Feature<CountryMilestonesConfig> CountryMilestones = new();
    public readonly Feature<ShorterGameplayConfig> ShorterGameplay = new();
    public readonly Feature<AudioDefaultsConfig> AudioDefaults = new();
    public readonly Feature<ObjectivesConfig> Objectives = new();
    public readonly Feature<SafeDateConfig> SafeDate = new();
    public readonly Feature<DisabledLivesUpgradeConfig> DisabledLivesUpgrade = new();
    public readonly Feature<MarketingAnalyticsConfig> MarketingAnalytics = new();
    public readonly Feature<DynamicDifficultyConfig> DynamicLevels = new();
    public readonly Feature<TrailCutForgivenessConfig> TrailCutForgiveness = new();
    public readonly Feature<PowerUpsConfig> PowerUps = new();
    public readonly Feature<FakeInviteConfig> FakeInvite = new();
    public readonly Feature<VictoryConfig> Victory = new();
    public readonly Feature<GameplayConfig> Gameplay = new();
    public readonly Feature<HapticConfig> Haptics = new();
    public readonly Feature<UIBannerConfig> UIBanner = new();
    public readonly Feature<InGameBannerConfig> InGameBanner = new();
    public readonly Feature<BestScorePerCountryConfig> BestScorePerCountry = new();
    public readonly Feature<InterstitialConditionsANDConfig> InterstitialConditionsAND = new();
    public readonly Feature<LevelProgressBarConfig> LevelProgressBar = new();
    public readonly Feature<RemoveCountryUpgradesConfig> RemoveCountryUpgrades = new();
    public readonly Feature<GameplayVfxConfig> GameplayVfx = new();
    public readonly Feature<LevelEndConfig> LevelEnd = new();
    public readonly Feature<ChestsConfig> Chests = new();
    public readonly Feature<ScreenAlwaysOnConfig> ScreenAlwaysOn = new();
    public readonly Feature<AutoPayPowerupsConfig> AutoPayPowerups = new();
    public readonly Feature<UIVFXConfig> UIVFX = new();
    public readonly Feature<EventLocalNotificationConfig> EventLocalNotification = new();
    public readonly Feature<WeeklyMissionsConfig> WeeklyMissions = new();
    public readonly Feature<EnableStartPowerupsConfig> EnableStartPowerups = new();
    public readonly Feature<TakeTerritoryWhenKillingConfig> TakeTerritoryWhenKilling = new();
    public readonly Feature<SoftbodyConfig> Softbody = new();
    public readonly Feature<InstantWinQuestsConfig> InstantWinQuests = new();
    public readonly Feature<UserQualityConfig> UserQuality = new();
    public readonly Feature<BreaktimeWithTimerConfig> BreaktimeWithTimer = new();
    public readonly Feature<KeySpawnLogicConfig> KeySpawnLogic = new();
    public readonly Feature<DynamicSpecialOfferConfig> DynamicSpecialOffer = new();
    public readonly Feature<UnifyingNoThanksConfig> UnifyingNoThanks = new();
    public readonly Feature<NotEnoughPopUpConfig> NotEnoughPopUp = new();
    public readonly Feature<SkipMainMenuConfig> SkipMainMenuOnFirstLaunch = new();
    public readonly Feature<XPRoadConfig> XPRoad = new();
    public readonly Feature<BotSpawnPerProgressConfig> BotSpawnPerProgress = new();
    public readonly Feature<PaintMultiplierConfig> PaintMultiplier = new();
    public readonly Feature<GameplayMilestonesConfig> GameplayMilestones = new();
    public readonly Feature<CameraBehaviourConfig> CameraBehaviour = new();
    public readonly Feature<BonusGameConfig> BonusGame = new();
    public readonly Feature<WorldFixedOrderConfig> WorldFixedOrder = new();
    public readonly Feature<CollectToSolidifyConfig> CollectToSolidify = new();
    public readonly Feature<PaintResistanceConfig> PaintResistance = new();
    public readonly Feature<ZoneTransitionVfxConfig> ZoneTransitionVfxConfig = new();
    public readonly Feature<ReskinnedPopupsConfig> ReskinnedPopups = new();
    public readonly Feature<EconomyBaseConfig> EconomyBase = new();
    public readonly Feature<EconomyMultipliersConfig> EconomyMultipliers = new();
    public readonly Feature<StartingCurrenciesConfig> StartingCurrencies = new();
    public readonly Feature<ReskinnedUIConfig> ReskinnedUI = new();
    public readonly Feature<DataSavingConfig> DataSaving = new();
    public readonly Feature<BiggerSkinsConfig> BiggerSkins = new();
    public readonly Feature<CharacterPowersConfig> CharacterPowers = new();
    public readonly Feature<PumpTowerReskinConfig> PumpTowerReskin = new();
    public readonly Feature<GameplayShadowsConfig> GameplayShadows = new();
    public readonly Feature<JourneyConfig> Journey = new();
    public readonly Feature<FlightModeNativePopupConfig> FlightModeNativePopup = new();
    public readonly Feature<UpdateAvailablePopupConfig> UpdateAvailablePopup = new();
    public readonly Feature<EndlessRewardsReskinConfig> EndlessRewardsReskin = new();
    public readonly Feature<RoundPaintedZoneConfig> RoundPaintedZone = new();
    public readonly Feature<RvUxImprovementsConfig> RvUxImprovements = new();
    public readonly Feature<StartingShapesConfig> StartingShapes = new();
    public readonly Feature<DarkGroundPlaneConfig> DarkGroundPlane = new();
    public readonly Feature<CharacterOutfitsConfig> CharacterOutfits = new();
    public readonly Feature<SeasonPassConfig> SeasonPass = new();
    public readonly Feature<NavBarConfig> NavBar = new();

    public FeatureConfiguration() =>
        All = [
            .. typeof(FeatureConfiguration)
                .GetFields()
                .OrderBy(field => field.MetadataToken)
                .Select(field => (Feature)field.GetValue(this)!),
        ];

    /// <summary>All features, in the order of the fields above.</summary>
    public IReadOnlyList<Feature> All { get; }

    /// <summary>Whether there are weekly missions. The season pass replaces them with missions of its own.</summary>
    public bool AreWeeklyMissionsEnabled =>
        WeeklyMissions.Config.IsEnabled && !SeasonPass.Config.IsEnabled;

    /// <summary>Loads the settings of all features: the defaults, and the overrides from the configuration files.</summary>
    public void InitializeAllFeatures()
    {
        foreach (var feature in All)
            feature.Load();
        ConfigurationOverrides.Current.LogUnknownConfigurations(
            All.Select(feature => feature.Settings.GetType())
                .Append(typeof(FacebookValueOptimizationCampaignConfig))
        );
    }
}
