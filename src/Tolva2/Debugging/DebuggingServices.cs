namespace Tolva2.Debugging;

static class DebuggingServices
{
    public static readonly RoomServices All = new()
    {
        Placed =
        {
            [ServiceControllerIds.ProjectPreloader] = () =>
                [new SceneObject("Debugger").Add(new TolvaDebugger())],
        },
        Plain =
        {
            [ServiceControllerIds.ProjectPreloader] =
            [
                typeof(SaveStateController),
                typeof(LoadingTimeAndFPSDebugger),
            ],
        },
    };
}
