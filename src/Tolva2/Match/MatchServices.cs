namespace Tolva2.Match;

static class MatchServices
{
    /// <summary>Services that the normal mode and battle royale have in common.</summary>
    public static readonly Type[] LandModeServices =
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

    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(StartingShapesController),
                typeof(PaintResistanceController),
            ],
            [ServiceControllerIds.SceneMain] = [typeof(DynamicDifficultyController)],
            [ServiceControllerIds.SceneGameplay] =
            [
                .. LandModeServices,
                typeof(GameplayDebugger),
                typeof(UserAcquisitionController),
            ],
        },
    };
}
