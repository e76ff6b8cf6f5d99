namespace Tolva2.World;

/// <summary>Everything that remembers matches. The map and the journey both need it, so it is always there.</summary>
public static class WorldServices
{
    public static object[] Create()
    {
        var shield = new SceneObject("Golden Shield").Add(new WorldGoldenShieldController());
        return
        [
            new WorldAssetReferenceController(),
            new WorldCountryController(),
            new WorldQuestController(),
            new WorldFixedOrderController(),
            new WorldDebuggingController(),
            // Before those who bring opponents back, since it keeps them from the player.
            shield,
            new WorldSimulationController(),
            new WorldContinentController(),
            new WorldController(),
            new WorldFlowController(),
        ];
    }
}
