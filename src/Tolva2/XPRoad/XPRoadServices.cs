namespace Tolva2.XPRoad;

static class XPRoadServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories =
        {
            [ServiceControllerIds.SceneMain] = () =>
                [new XPRoadController(), new XPGainController(), new XPRoadDebugger()],
        },
    };
}
