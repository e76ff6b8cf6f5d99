namespace Tolva2.WorldUi;

static class WorldUiServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories = { [ServiceControllerIds.SceneWorld] = BuildMapServices },
    };

    static object[] BuildMapServices() =>
        [
            .. WorldMapScene.BuildMapAndGetServices(),
            new SceneObject("World Screen").Add(new WorldUiController()),
            new SceneObject("World Flow").Add(new WorldFlowController()),
        ];
}
