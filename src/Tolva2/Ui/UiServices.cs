namespace Tolva2.Ui;

static class UiServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories =
        {
            [ServiceControllerIds.ProjectPreloader] = () =>
                [new SceneObject("Connection").Add(new FlightModeController())],
        },
        ServiceTypes = { [ServiceControllerIds.ProjectMain] = [typeof(TapSound)] },
    };
}
