namespace Tolva2.Skins;

static class SkinServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(SkinController),
                typeof(AchievementManager),
                typeof(SkinDebugger),
            ],
            [ServiceControllerIds.SceneMain] = [typeof(SkinNotificationController)],
        },
    };
}
