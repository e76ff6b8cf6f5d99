namespace Tolva2.Calendar;

/// <summary>Service that controls an event of the calendar. <see cref="EventsController"/> finds and calls it.</summary>
public interface IEventController
{
    EventId GetEventId();

    /// <summary>Returns whether the event can start now. If not, this method is called again later.</summary>
    bool TryStartEvent();

    /// <summary>Called when the event has started.</summary>
    /// <param name="instanceId">Id of this instance of the event. It is different each time the event takes place.</param>
    void OnEventStarted(int instanceId);

    void OnEventExpired(int instanceId);
}
