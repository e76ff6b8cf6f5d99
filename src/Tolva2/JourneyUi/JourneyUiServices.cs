namespace Tolva2.JourneyUi;

static class JourneyUiServices
{
    public static readonly RoomServices All = new()
    {
        Placed = { [ServiceControllerIds.SceneJourney] = BuildGlobe },
    };

    static object[] BuildGlobe() =>
        [
            new SceneObject("Journey Map").Add(new JourneyMapView()),
            new SceneObject("Journey Background").Add(new JourneyBackgroundView()),
            new JourneyFlowController(),
        ];
}
