namespace Tolva2.JourneyUi;

static class JourneyUiServices
{
    public static readonly RoomServices All = new()
    {
        Placed = { [ServiceControllerIds.SceneJourney] = BuildGlobe },
    };

    static object[] BuildGlobe()
    {
        new SceneObject("Globe Preparation").Add(new GlobePreparation());
        return
        [
            .. JourneyMapScene.Build(),
            JourneyBackgroundView.Make(),
            new JourneyUiController(),
            new JourneyFlowController(),
            new JourneyDebugController(),
        ];
    }
}
