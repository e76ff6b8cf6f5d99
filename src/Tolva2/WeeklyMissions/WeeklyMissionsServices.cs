namespace Tolva2.WeeklyMissions;

static class WeeklyMissionsServices
{
    public static readonly RoomServices All = new()
    {
        Placed =
        {
            [ServiceControllerIds.SceneMain] = () =>
                [
                    new SceneObject("Mission Notifications").Add(
                        new WeeklyMissionsNotificationController()
                    ),
                    new WeeklyMissionsController(),
                    new WeeklyMissionsDebugger(),
                ],
        },
    };
}
