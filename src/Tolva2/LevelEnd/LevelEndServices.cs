using Tolva2.ArenaItems;

namespace Tolva2.LevelEnd;

static class LevelEndServices
{
    public static readonly RoomServices All = new()
    {
        Placed = { [ServiceControllerIds.SceneMain] = () => [new LevelEndController()] },
        Plain =
        {
            [ServiceControllerIds.SceneMain] =
            [
                typeof(GameplayMilestonesController),
                typeof(MilestoneDebugger),
            ],
        },
    };
}
