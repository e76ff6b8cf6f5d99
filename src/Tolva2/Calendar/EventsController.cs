using Cronos;
using Tolva2.Cloud;

namespace Tolva2.Calendar;

/// <summary>
/// Starts and ends the events of the calendar. An event starts within its time window, when the player finishes a match or is on
/// the home screen. It ends with the window or some hours after its start, but at the latest when the next window opens.
/// </summary>
public sealed class EventsController : IService, IDisposable
{
    const float SecondsBetweenChecks = 1;

    readonly CachedService<ITimeController> _clock = new();
    readonly CachedService<EventsDebugController> _schedules = new();
    readonly CancellationTokenSource _end = new();
    readonly HashSet<string> _badCrons = [];

    /// <summary>When the next time window opens, or null until the events have been checked for the first time.</summary>
    DateTime? _nextStart;

    /// <summary>Raised when an event has started or ended.</summary>
    public event Action? Changed;

    /// <summary>
    /// All events. Those that can start at the same time start in this order. Add new events at the end, because the debug menu
    /// saves testers' switches for events by their index.
    /// </summary>
    public static EventConfig[] Events =>
        [
            Features.TeamBattle.Config,
            Features.EndlessRewards.Config,
            Features.KillToWin.Config,
            Features.CollectToWin.Config,
            Features.CharacterOutfits.Config,
            Features.BattleRoyale.Config,
        ];

    static FeatureConfiguration Features => FeatureManager.Configuration;

    DateTime Now => _clock.Get().LocalNow;

    public void OnServiceInitialize()
    {
        EventBus.GameFinishedAllModes += OnMatchFinished;
        EventBus.ClockTurnedBack += ClearData;
        CheckEventsEverySecond().Forget("Checking every second which events start or end");
    }

    public void Dispose()
    {
        EventBus.GameFinishedAllModes -= OnMatchFinished;
        EventBus.ClockTurnedBack -= ClearData;
        _end.Cancel();
    }

    public static bool IsEventActive(EventId id) => new EventState(id).IsActive;

    /// <summary>Returns the id of the event's current or last instance. It stays the same until the event starts again.</summary>
    public static int GetLastEventInstanceId(EventId id) => new EventState(id).LastEventInstanceId;

    /// <summary>Returns the local time at which the event ends or last ended, or the earliest date if it is long ago.</summary>
    public DateTime GetLastEventEndDate(EventConfig config) =>
        FindMostRecentTimeWindow(config) is { } window
            ? new EventState(config.GetEventId()).GetEventInstanceEndDate(window)
            : DateTime.MinValue;

    /// <summary>Returns how long the event still lasts, or zero if it is not active.</summary>
    public TimeSpan GetEventMissingTime(EventConfig config) =>
        IsEventActive(config.GetEventId())
            ? _clock.Get().TimeUntil(GetLastEventEndDate(config))
            : TimeSpan.Zero;

    /// <summary>Returns the local time at which the event's next time window opens.</summary>
    public DateTime GetNextEventStartDate(EventConfig config) =>
        FindScheduleDates(config, schedule =>
                CronTabUtility.GetNextDateFromCron(Now, schedule.Cron)
            )
            .Select(found => found.Date)
            .DefaultIfEmpty(DateTime.MaxValue)
            .Min();

    /// <summary>Ends the events whose time is up, and starts those that can start now.</summary>
    public void ForceUpdate()
    {
        CheckExpiredEvents();
        TryActivateEvents();
        _nextStart = Events
            .Where(_schedules.Get().IsEnabledAndFtaReached)
            .Select(GetNextEventStartDate)
            .DefaultIfEmpty(DateTime.MaxValue)
            .Min();
    }

    public void TryActivateEvents()
    {
        foreach (var config in Events)
            Safely.Run(() => TryActivateEvent(config), $"Starting the event {config.GetEventId()}");
    }

    void TryActivateEvent(EventConfig config)
    {
        var state = new EventState(config.GetEventId());
        if (state.IsActive || FindController(config) is not { } controller)
            return;
        if (!_schedules.Get().IsEnabledAndFtaReached(config))
            return;
        if (FindMostRecentTimeWindow(config) is not { } window || window.End <= Now)
            return;
        if (!controller.TryStartEvent())
            return;
        state.StartEventInstance(window, Now);
        controller.OnEventStarted(window.EventInstanceId);
        Safely.Raise(Changed);
    }

    /// <summary>Ends the events whose time is up. Returns whether there was one.</summary>
    public bool CheckExpiredEvents()
    {
        var hasEnded = false;
        foreach (var config in Events)
        {
            var id = config.GetEventId();
            if (!IsEventActive(id))
                continue;
            Safely.Run(() => EndEventIfExpired(config), $"Ending the event {id}");
            hasEnded |= !IsEventActive(id);
        }
        return hasEnded;
    }

    /// <summary>Tells the event's controller that the event has ended, even if its time is not up.</summary>
    public void ForceExpireEvent(EventConfig config) =>
        FindController(config)?.OnEventExpired(GetLastEventInstanceId(config.GetEventId()));

    /// <summary>Deletes the stored state of all events, as if none had ever started.</summary>
    public void ClearData()
    {
        foreach (var config in Events)
            ClearData(config.GetEventId());
    }

    public static void ClearData(EventId id) => new EventState(id).Clear();

    void OnMatchFinished(GameMode mode) => ForceUpdate();

    /// <summary>Checks the events every second, so that a player who stays on the home screen sees their start and end.</summary>
    async Task CheckEventsEverySecond()
    {
        while (await Wait.Seconds(SecondsBetweenChecks).WithCancellation(_end.Token))
        {
            if (_nextStart is null)
                continue;
            if (CheckExpiredEvents() || _clock.Get().LocalNow >= _nextStart)
                EventBus.FireHomeScreenInterruptionPending();
        }
    }

    void EndEventIfExpired(EventConfig config)
    {
        var state = new EventState(config.GetEventId());
        if (!_schedules.Get().IsEnabledAndFtaReached(config))
        {
            // Does not call OnEventExpired, because the event's controller notices by itself that the event is switched off.
            state.IsActive = false;
            return;
        }
        if (
            FindMostRecentTimeWindow(config) is { } window
            && window.EventInstanceId == state.LastEventInstanceId
            && Now <= state.GetEventInstanceEndDate(window)
        )
            return;
        state.IsActive = false;
        FindController(config)?.OnEventExpired(state.LastEventInstanceId);
        Safely.Raise(Changed);
    }

    /// <summary>Returns the time window that opened last, even if it is closed now, or null if that is too long ago.</summary>
    EventTimeWindow? FindMostRecentTimeWindow(EventConfig config)
    {
        EventTimeWindow? last = null;
        foreach (
            var (schedule, start) in FindScheduleDates(config, schedule =>
                CronTabUtility.GetLastDateFromCron(Now, schedule.Cron, schedule.ScheduleType)
            )
        )
            if (last is null || start > last.Value.Start)
                last = new(start, schedule.Hours, schedule.BleedingHours);
        return last;
    }

    /// <summary>
    /// Returns the schedules of the event, each with its date from findDate. Skips schedules without a date and those with an
    /// invalid cron expression.
    /// </summary>
    IEnumerable<(EventSchedule Schedule, DateTime Date)> FindScheduleDates(
        EventConfig config,
        Func<EventSchedule, DateTime?> findDate
    )
    {
        foreach (var schedule in _schedules.Get().GetCronSchedules(config))
            if (Find(schedule) is { } date)
                yield return (schedule, date);

        DateTime? Find(EventSchedule schedule)
        {
            try
            {
                return findDate(schedule);
            }
            catch (CronFormatException e)
            {
                if (_badCrons.Add(schedule.Cron))
                    TolvaLogger.LogError(
                        $"CronTabUtility ex: event: {config.GetEventId()} cron: {schedule.Cron} - schedule:{schedule.ScheduleType} - time:{Now}",
                        LogCategory.Events,
                        e
                    );
                return null;
            }
        }
    }

    static IEventController? FindController(EventConfig config) =>
        ServiceController
            .GetAll<IEventController>()
            .Find(controller => controller.GetEventId() == config.GetEventId());
}
