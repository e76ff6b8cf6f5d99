namespace Tolva2.World;

/// <summary>Puts the scene of the map together: everything that remembers matches.</summary>
public static class WorldScene
{
    public static void Build()
    {
        var services = new SceneObject("World Services");
        services.Add(
            new SceneServiceController
            {
                Id = ServiceControllerIds.SceneWorld,
                SceneServices =
                [
                    new WorldAssetReferenceController(),
                    new WorldCountryController(),
                    new WorldQuestController(),
                    new WorldFixedOrderController(),
                    new WorldDebuggingController(),
                    // Before those who bring opponents back, since it keeps them from the player.
                    services.Add(new WorldGoldenShieldController()),
                    new WorldSimulationController(),
                    new WorldContinentController(),
                    new WorldController(),
                    new WorldFlowController(),
                ],
            }
        );
    }
}
