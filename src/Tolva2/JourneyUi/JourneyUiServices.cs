namespace Tolva2.JourneyUi;

static class JourneyUiServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories = { [ServiceControllerIds.SceneJourney] = BuildGlobeServices },
    };

    static object[] BuildGlobeServices() =>
        [
            .. JourneyMapScene.BuildMapAndGetServices(),
            JourneyBackgroundView.AddToScene(),
            new JourneyUiController(),
            new JourneyFlowController(),
            new JourneyDebugController(),
        ];
}
