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

    /// <summary>The map and the journey both need them, so they are always there.</summary>
    static object[] MakeWorldServices() =>
        [
            new WorldAssetReferenceController(),
            new WorldCountryController(),
            new WorldMapQuestTaskManager(),
            new WorldQuestController(),
            new WorldFixedOrderController(),
            new WorldDebuggingController(),
            // Before those who bring opponents back, since it keeps them from the player.
            new SceneObject("Golden Shield").Add(new WorldGoldenShieldController()),
            new WorldSimulationController(),
            new WorldContinentController(),
            new WorldController(),
        ];
}
