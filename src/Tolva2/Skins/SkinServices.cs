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
                typeof(SkinDebugger),
            ],
            [ServiceControllerIds.SceneMain] = [typeof(SkinNotificationController)],
        },
    };
}
