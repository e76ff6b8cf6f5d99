namespace Tolva2.Calendar;

/// <summary>Who brings an event of the calendar to life. Any service that implements this is asked.</summary>
public interface IEventController
{
    EventId GetEventId();

    /// <summary>Whether the event can begin now. If not, it is asked again when the player is back at home.</summary>
    bool TryStartEvent();

    /// <param name="instanceId">Tells this time from the next.</param>
    void OnEventStarted(int instanceId);

    void OnEventExpired(int instanceId);
}
