namespace Tolva2.Screens;

static class ScreenServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories =
        {
            [ServiceControllerIds.ProjectMain] = () =>
                [new SceneObject("Lights").Add(new LightController())],
        },
        ServiceTypes =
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
