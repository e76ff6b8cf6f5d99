using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.BattleRoyale;
using Tolva2.Breaks;
using Tolva2.Calendar;
using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Chests;
using Tolva2.Cloud;
using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Engagement;
using Tolva2.Events;
using Tolva2.Friends;
using Tolva2.Journey;
using Tolva2.JourneyUi;
using Tolva2.Ladder;
using Tolva2.LevelEnd;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Outfits;
using Tolva2.Powers;
using Tolva2.Presentation;
using Tolva2.Profiles;
using Tolva2.Reminders;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.SeasonPass;
using Tolva2.Shop;
using Tolva2.Skins;
using Tolva2.Standard;
using Tolva2.TeamBattle;
using Tolva2.Ui;
using Tolva2.Wardrobe;
using Tolva2.WeeklyMissions;
using Tolva2.World;
using Tolva2.WorldUi;
using Tolva2.XPRoad;

namespace Tolva2.Boot;

/// <summary>
/// Lists the services of the whole game by their service controller. Those of one controller start in this order. Controllers
/// start in the order in which <see cref="LoadGameState"/> activates their scenes.
/// </summary>
static class AdditionalServiceRegistryModel
{
    /// <summary>Creates the services that start first. Some of them need a scene object or other preparation.</summary>
    public static object[] MakeSceneServices(ServiceControllerIds id) =>
        id switch
        {
            ServiceControllerIds.ProjectPreloader =>
            [
                new SceneObject("Debugger").Add(new TolvaDebugger()),
                new SceneObject("Connection").Add(new FlightModeController()),
                new ABTestLoader(),
                new TimeProvider(),
                new SceneObject("Update").Add(new UpdateAvailableController()),
            ],
            ServiceControllerIds.ProjectMain =>
            [
                new SceneObject("Playtime").Add(new PlaytimeController()),
                new SceneObject("Power-Ups").Add(new BonusManager()),
                new SceneObject("Season Clock").Add(new SeasonDayMonitor()),
                new SceneObject("Lights").Add(new LightController()),
            ],
            ServiceControllerIds.SceneMain =>
            [
                new SceneObject("FirstDays").Add(new MarketingEventsHandler()),
                .. MakeWorldServices(),
                new MissionProgressController(),
                new LevelEndController(),
                new SceneObject("Mission Notifications").Add(
                    new WeeklyMissionsNotificationController()
                ),
                new WeeklyMissionsController(),
                new WeeklyMissionsDebugger(),
                new XPRoadController(),
                new XPGainController(),
                new XPRoadDebugger(),
                new KillToWinController(),
                new CollectToWinController(),
                new TeamBattleController(),
                new BattleRoyaleMainMenuController(),
            ],
            ServiceControllerIds.SceneWorld =>
            [
                .. WorldMapScene.BuildMapAndGetServices(),
                new SceneObject("World Screen").Add(new WorldUiController()),
                new SceneObject("World Flow").Add(new WorldFlowController()),
            ],
            ServiceControllerIds.SceneJourney =>
            [
                .. JourneyMapScene.BuildMapAndGetServices(),
                JourneyBackgroundView.AddToScene(),
                new JourneyUiController(),
                new JourneyFlowController(),
                new JourneyDebugController(),
            ],
            ServiceControllerIds.SceneGameplay =>
            [
                new SceneObject("Decorations").Add(new GameplayDecorationsView()),
                new SceneObject("Coin Effects").Add(
                    new CoinFxPool
                    {
                        Config = [new(CoinFX.Template) { InitialSize = 6, PoolCap = 20 }],
                    }
                ),
                new SceneObject("Coins").Add(new CoinFxManager()),
                new SceneObject("Breaks").Add(new PowerUpAfterKillsController()),
                .. MakePowerServices(),
                new SceneObject("Bonus Round").Add(new BonusGameController()),
            ],
            ServiceControllerIds.SceneBattleRoyale => [.. MakePowerServices()],
            _ => [],
        };

    /// <summary>Services that the normal mode and battle royale have in common.</summary>
    static readonly Type[] LandModeServices =
    [
        typeof(DefaultLevelSizeController),
        typeof(DynamicLevelSizeController),
        typeof(DebugLevelSizeController),
        typeof(LevelSizeProvider),
        typeof(GameplayZonesManager),
        typeof(DefaultBotsController),
        typeof(DynamicBotsController),
        typeof(BotSpawnPerProgressController),
        typeof(DebugBotsController),
        typeof(BotsProvider),
    ];

    /// <summary>Returns the types of the services that start after those of <see cref="MakeSceneServices"/>.</summary>
    public static Type[] GetServiceTypes(ServiceControllerIds id) =>
        id switch
        {
            ServiceControllerIds.ProjectPreloader =>
            [
                typeof(SaveStateController),
                typeof(LoadingTimeAndFPSDebugger),
                typeof(DataSavingController),
                typeof(LanguageManager),
                typeof(StatisticsController),
            ],
            ServiceControllerIds.ProjectMain =>
            [
                typeof(UserQualityController),
                typeof(FacebookValueOptimizationCampaignManager),
                typeof(AudioManager),
                typeof(HapticController),
                typeof(SettingsController),
                typeof(TapSound),
                typeof(ProfileController),
                typeof(WorldEventBus),
                typeof(EconomyController),
                typeof(EconomyDebugger),
                typeof(CurrencyDebugger),
                typeof(CurrencySaveStateController),
                typeof(SkinController),
                typeof(AchievementManager),
                typeof(SkinDebugger),
                typeof(PassiveDailyCheck),
                typeof(CharactersManager),
                typeof(StartingShapesController),
                typeof(PaintResistanceController),
                typeof(PowerupController),
                typeof(PowerUpSaveStateController),
                typeof(PowersConfiguration),
                typeof(PowerOwnersRegistry),
                typeof(ZandorHalvexWrapper),
                typeof(BannerController),
                // New missions of the season depend on characters and countries, so those must start before.
                typeof(SeasonPassManager),
                typeof(DailyBonusManager),
                typeof(SeasonMissionsController),
                typeof(SeasonPassHomeController),
                typeof(SeasonPassDebugger),
            ],
            ServiceControllerIds.SceneMain =>
            [
                typeof(WorldEconomyController),
                typeof(ShopController),
                typeof(NotEnoughPopUpController),
                typeof(SkinNotificationController),
                typeof(DynamicDifficultyController),
                typeof(RevivePopupController),
                typeof(GameplayMilestonesController),
                typeof(MilestoneDebugger),
                typeof(CharactersDebugger),
                typeof(PowersChestController),
                typeof(ChestsController),
                typeof(ChestroomController),
                typeof(BreaktimeTimerController),
                typeof(EndlessRewardsController),
                typeof(FakeInviteController),
                typeof(SkinShopController),
                typeof(JourneyController),
                typeof(WorldJourneyAdapter),
                typeof(InstantWinController),
                typeof(CharacterOutfitsController),
                typeof(OutfitsDebugger),
                typeof(SkipMainMenuController),
                typeof(EventsDebugController),
                typeof(EventsController),
                // Reminders need the events when they start.
                typeof(LocalNotificationManager),
                typeof(SimpleManagerService),
            ],
            ServiceControllerIds.SceneUI =>
            [
                typeof(HomeController),
                typeof(NavBarUnlocksController),
                typeof(DataSavingDebugController),
                typeof(CharacterUiController),
                typeof(CardsDealsController),
                typeof(SkipitsIntroController),
                typeof(ShopNavigationController),
                typeof(SpecialOfferController),
                typeof(DynamicSpecialOfferController),
                typeof(GameManager),
                typeof(GeneralDebugger),
                typeof(HomeScreenAuthorityController),
                typeof(SaveWarningController),
            ],
            ServiceControllerIds.SceneGameplay =>
            [
                .. LandModeServices,
                typeof(GameplayDebugger),
                typeof(UserAcquisitionController),
                typeof(TowersController),
            ],
            ServiceControllerIds.SceneTeamBattle => [typeof(TeamBattleZonesManager)],
            ServiceControllerIds.SceneBattleRoyale =>
            [
                .. LandModeServices,
                typeof(BattleRoyaleZoneManagerProvider),
            ],
            _ => [],
        };

    /// <summary>
    /// Creates the services that always exist, because both the world map and the journey (a campaign that can replace the map)
    /// need them.
    /// </summary>
    public static object[] MakeWorldServices() =>
        [
            new WorldAssetReferenceController(),
            new WorldCountryController(),
            new WorldMapQuestTaskManager(),
            new WorldQuestController(),
            new WorldFixedOrderController(),
            new WorldDebuggingController(),
            // Must start before the services below. These may add opponents, who must not take countries from a player with the
            // shield.
            new SceneObject("Golden Shield").Add(new WorldGoldenShieldController()),
            new WorldSimulationController(),
            new WorldContinentController(),
            new WorldController(),
        ];

    /// <summary>Makes the pools for gauges and health bars, and the manager that spawns orbs.</summary>
    static object[] MakePowerServices() =>
        [
            new SceneObject("Above Characters").Add(
                new ObjectPoolManager
                {
                    Config =
                    [
                        new(PowerUIProgressView.Template)
                        {
                            Variant = PowerUIProgressView.PoolKey,
                            PoolCap = int.MaxValue,
                        },
                        new(CharacterHealthbarView.Template)
                        {
                            Variant = CharacterHealthbarView.PoolKey,
                            PoolCap = int.MaxValue,
                        },
                    ],
                }
            ),
            new SceneObject("Power Orbs").Add(new SpawnablePowersManager()),
        ];
}
