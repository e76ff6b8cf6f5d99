namespace Tolva2.Boot;

static class BootServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories =
        {
            [ServiceControllerIds.ProjectPreloader] = () =>
                [
                    new ABTestLoader(),
                    new TimeProvider(),
                    new SceneObject("Update").Add(new UpdateAvailableController()),
                ],
        },
        ServiceTypes =
        {
            [ServiceControllerIds.SceneUI] =
            [
                typeof(GameManager),
                typeof(GeneralDebugger),
                typeof(HomeScreenAuthorityController),
                typeof(SaveWarningController),
            ],
            [ServiceControllerIds.SceneMain] = [typeof(SkipMainMenuController)],
            [ServiceControllerIds.Bootstrap] = [typeof(GameFlowController)],
        },
    };
}
