namespace Tolva2.Journey;

static class JourneyServices
{
    public static readonly RoomServices All = new()
    {
        Plain =
        {
            [ServiceControllerIds.SceneMain] =
            [
                typeof(JourneyController),
                typeof(WorldJourneyAdapter),
            ],
        },
    };
}
