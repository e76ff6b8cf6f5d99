namespace Tolva2.Reminders;

static class ReminderServices
{
    /// <summary>They ask the calendar, so they start after it.</summary>
    public static readonly RoomServices All = new()
    {
        Plain = { [ServiceControllerIds.SceneMain] = [typeof(LocalNotificationManager)] },
    };
}
