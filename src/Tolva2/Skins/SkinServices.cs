using Tolva2.Missions;

namespace Tolva2.Skins;

static class SkinServices
{
    public static readonly RoomServices All = new()
    {
        Plain =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(SkinController),
                typeof(AchievementManager),
                typeof(PassiveDailyCheck),
                typeof(SkinDebugger),
            ],
            [ServiceControllerIds.SceneMain] = [typeof(SkinNotificationController)],
        },
    };
}
