namespace Tolva2.Boot;

static class BootServices
{
    public static readonly RoomServices All = new()
    {
        Placed =
        {
            [ServiceControllerIds.ProjectPreloader] = () =>
                [
                    new ABTestLoader(),
                    new TimeProvider(),
                    new SceneObject("Update").Add(new UpdateAvailableController()),
                ],
        },
        Plain =
        {
            [ServiceControllerIds.SceneUI] =
            [
                typeof(GameManager),
                typeof(GeneralDebugger),
                typeof(HomeScreenAuthorityController),
                typeof(SavingController),
            ],
            [ServiceControllerIds.SceneMain] = [typeof(SkipMainMenuController)],
            [ServiceControllerIds.Bootstrap] = [typeof(GameFlowController)],
        },
    };
}
