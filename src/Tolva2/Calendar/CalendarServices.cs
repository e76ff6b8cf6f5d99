namespace Tolva2.Calendar;

static class CalendarServices
{
    /// <summary>The calendar begins events at once, so those who bring them start before it.</summary>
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
