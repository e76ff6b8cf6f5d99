namespace Tolva2.Calendar;

static class CalendarServices
{
    /// <summary>The calendar begins events at once, so it starts with the last services: those who bring events look at the others.</summary>
    public static readonly RoomServices All = new()
    {
        Plain =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(EventsDebugController),
                typeof(EventsController),
            ],
        },
    };
}
