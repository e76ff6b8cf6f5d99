namespace Tolva2.WorldUi;

static class WorldUiServices
{
    public static readonly RoomServices All = new()
    {
        Placed = { [ServiceControllerIds.SceneWorld] = WorldMapScene.Build },
    };
}
