using Tolva2.ArenaItems;
using Tolva2.Breaks;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Geometry;
using Tolva2.Journey;
using Tolva2.LevelEnd;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Boot;

/// <summary>The services that need no place in a scene, in the order in which they start.</summary>
static class AdditionalServiceRegistryModel
{
    static readonly Dictionary<ServiceControllerIds, Type[]> Table = new()
    {
        [ServiceControllerIds.ProjectPreloader] = [typeof(StatisticsController)],
        [ServiceControllerIds.ProjectMain] =
        [
            typeof(AudioManager),
            typeof(HapticController),
            typeof(TapSound),
            typeof(SettingsController),
            typeof(StatisticsController),
            typeof(WorldEventBus),
            typeof(ZandorHalvexWrapper),
        ],
        [ServiceControllerIds.SceneMain] =
        [
            typeof(WorldJourneyAdapter),
            typeof(InstantWinController),
            typeof(ChestsController),
            typeof(ChestroomController),
            typeof(SkinNotificationController),
            typeof(GameplayMilestonesController),
            typeof(ShopController),
            typeof(NotEnoughPopUpController),
            typeof(RevivePopupController),
            typeof(BreaktimeTimerController),
        ],
        [ServiceControllerIds.SceneUI] =
        [
            typeof(HomeController),
            typeof(NavBarUnlocksController),
            typeof(GameManager),
            typeof(HomeScreenAuthorityController),
        ],
        [ServiceControllerIds.SceneGameplay] =
        [
            typeof(DefaultLevelSizeController),
            typeof(LevelSizeProvider),
            typeof(GameplayZonesManager),
            typeof(DefaultBotsController),
            typeof(BotsProvider),
        ],
        [ServiceControllerIds.Bootstrap] = [typeof(GameFlowController)],
    };

    public static Type[] TypesOf(ServiceControllerIds id) => Table.GetValueOrDefault(id, []);
}
