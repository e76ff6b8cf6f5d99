namespace Tolva2.Screens;

static class ScreenServices
{
    public static readonly RoomServices All = new()
    {
        Placed =
        {
            [ServiceControllerIds.ProjectMain] = () =>
                [new SceneObject("Lights").Add(new LightController())],
        },
        Plain =
        {
            [ServiceControllerIds.SceneMain] = [typeof(InstantWinController)],
            [ServiceControllerIds.SceneUI] =
            [
                typeof(HomeController),
                typeof(NavBarUnlocksController),
                typeof(DataSavingDebugController),
            ],
        },
    };
}
