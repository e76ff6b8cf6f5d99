namespace Tolva2.World;

static class WorldServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories = { [ServiceControllerIds.SceneMain] = MakeWorldServices },
        ServiceTypes =
        {
            [ServiceControllerIds.ProjectMain] = [typeof(WorldEventBus)],
            [ServiceControllerIds.SceneMain] = [typeof(WorldEconomyController)],
        },
    };

    /// <summary>
    /// Creates the services that always exist, because both the world map and the journey (a campaign that can replace the map)
    /// need them.
    /// </summary>
    static object[] MakeWorldServices() =>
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
}
