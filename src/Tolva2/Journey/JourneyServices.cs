namespace Tolva2.Journey;

static class JourneyServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes =
        {
            [ServiceControllerIds.SceneMain] =
            [
                typeof(JourneyController),
                typeof(WorldJourneyAdapter),
            ],
        },
    };
}
