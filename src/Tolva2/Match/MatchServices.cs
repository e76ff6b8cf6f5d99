using Tolva2.Geometry;

namespace Tolva2.Match;

static class MatchServices
{
    public static readonly RoomServices All = new()
    {
        Plain =
        {
            [ServiceControllerIds.ProjectPreloader] = [typeof(StatisticsController)],
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(StatisticsController),
                typeof(StartingShapesController),
                typeof(PaintResistanceController),
            ],
            [ServiceControllerIds.SceneGameplay] =
            [
                typeof(DefaultLevelSizeController),
                typeof(DebugLevelSizeController),
                typeof(LevelSizeProvider),
                typeof(GameplayZonesManager),
                typeof(DefaultBotsController),
                typeof(DebugBotsController),
                typeof(BotsProvider),
                typeof(GameplayDebugger),
                typeof(UserAcquisitionController),
            ],
        },
    };
}
