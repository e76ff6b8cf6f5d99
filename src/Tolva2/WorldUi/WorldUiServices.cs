namespace Tolva2.WorldUi;

static class WorldUiServices
{
    public static readonly RoomServices All = new()
    {
        Placed = { [ServiceControllerIds.SceneWorld] = BuildMapServices },
    };

    static object[] BuildMapServices() =>
        [
            .. WorldMapScene.BuildServices(),
            new SceneObject("World Screen").Add(new WorldUiController()),
            new SceneObject("World Flow").Add(new WorldFlowController()),
        ];
}
