namespace Tolva2.Ui;

static class UiServices
{
    public static readonly RoomServices All = new()
    {
        Placed =
        {
            [ServiceControllerIds.ProjectPreloader] = () =>
                [new SceneObject("Connection").Add(new FlightModeController())],
        },
        Plain = { [ServiceControllerIds.ProjectMain] = [typeof(TapSound)] },
    };
}
