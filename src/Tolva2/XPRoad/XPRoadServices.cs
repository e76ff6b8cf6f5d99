namespace Tolva2.XPRoad;

static class XPRoadServices
{
    public static readonly RoomServices All = new()
    {
        Placed =
        {
            [ServiceControllerIds.SceneMain] = () =>
                [new XPRoadController(), new XPGrants(), new XPRoadDebugger()],
        },
    };
}
