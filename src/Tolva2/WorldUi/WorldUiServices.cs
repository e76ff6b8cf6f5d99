namespace Tolva2.WorldUi;

static class WorldUiServices
{
    public static readonly RoomServices All = new()
    {
        Plain = { [ServiceControllerIds.SceneMain] = [typeof(InstantWinController)] },
    };
}
