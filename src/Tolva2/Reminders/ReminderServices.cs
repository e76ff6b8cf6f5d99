namespace Tolva2.Reminders;

static class ReminderServices
{
    /// <summary>Must be registered after the services of the calendar, because reminders need them when they start.</summary>
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes = { [ServiceControllerIds.SceneMain] = [typeof(LocalNotificationManager)] },
    };
}
