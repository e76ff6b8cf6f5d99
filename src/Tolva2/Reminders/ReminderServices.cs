namespace Tolva2.Reminders;

static class ReminderServices
{
    /// <summary>They ask the calendar, so they start after it.</summary>
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes = { [ServiceControllerIds.SceneMain] = [typeof(LocalNotificationManager)] },
    };
}
