namespace Tolva2.WeeklyMissions;

static class WeeklyMissionsServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories =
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
