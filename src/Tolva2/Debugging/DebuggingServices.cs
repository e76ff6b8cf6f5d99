namespace Tolva2.Debugging;

static class DebuggingServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories =
        {
            [ServiceControllerIds.ProjectPreloader] = () =>
                [new SceneObject("Debugger").Add(new TolvaDebugger())],
        },
        ServiceTypes =
        {
            [ServiceControllerIds.ProjectPreloader] =
            [
                typeof(SaveStateController),
                typeof(LoadingTimeAndFPSDebugger),
            ],
        },
    };
}
