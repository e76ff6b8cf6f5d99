namespace Tolva2.Calendar;

static class CalendarServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes =
        {
            [ServiceControllerIds.SceneMain] =
            [
                typeof(EventsDebugController),
                typeof(EventsController),
            ],
        },
    };
}
