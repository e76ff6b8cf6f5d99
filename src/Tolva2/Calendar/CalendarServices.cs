namespace Tolva2.Calendar;

static class CalendarServices
{
    public static readonly RoomServices All = new()
    {
        Plain =
        {
            [ServiceControllerIds.SceneMain] =
            [
                typeof(EventsDebugController),
                typeof(EventsController),
            ],
        },
    };
}
