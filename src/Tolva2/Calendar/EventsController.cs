using Cronos;
using Tolva2.Cloud;

namespace Tolva2.Calendar;

/// <summary>
/// Begins and ends the events of the calendar. An event begins when a match ends within its window or the player is at home, and
/// is over with that window or some hours after it began, but at the latest when the next window opens.
/// </summary>
public sealed class EventsController : IService, IDisposable
{
    const float SecondsBetweenChecks = 1;

    readonly CachedService<ITimeController> _clock = new();
    readonly CachedService<EventsDebugController> _schedules = new();
    readonly CancellationTokenSource _end = new();
    readonly HashSet<string> _badCrons = [];

    /// <summary>When there is something to begin again; nothing until the game has started, and who brings events with it.</summary>
    DateTime? _nextStart;

    /// <summary>An event has begun, or is over.</summary>
    public event Action? Changed;

    /// <summary>In the order in which they begin, and in which the switches of testers are stored.</summary>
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
        CheckEventsEverySecond().Forget("The calendar");
    }

    public void Dispose()
    {
        EventBus.GameFinishedAllModes -= OnMatchFinished;
        EventBus.ClockTurnedBack -= ClearData;
        _end.Cancel();
    }

    public static bool IsEventActive(EventId id) => new EventState(id).IsActive;

    /// <summary>Stays the same when the event is over, until it begins again.</summary>
    public static int GetLastEventInstanceId(EventId id) => new EventState(id).LastEventInstanceId;

    /// <summary>By the player's clock. What has no window any more ended long ago.</summary>
    public DateTime GetLastEventEndDate(EventConfig config) =>
        FindLastTimeWindow(config) is { } window
            ? new EventState(config.GetEventId()).GetEventInstanceEndDate(window)
            : DateTime.MinValue;

    /// <summary>How long the event still runs; nothing when it does not.</summary>
    public TimeSpan GetEventMissingTime(EventConfig config) =>
        IsEventActive(config.GetEventId())
            ? _clock.Get().TimeUntil(GetLastEventEndDate(config))
            : TimeSpan.Zero;

    /// <summary>When the next window opens, by the player's clock.</summary>
    public DateTime GetNextEventStartDate(EventConfig config) =>
        FindScheduleDates(config, schedule =>
                CronTabUtility.GetNextDateFromCron(Now, schedule.Cron)
            )
            .Select(found => found.Date)
            .DefaultIfEmpty(DateTime.MaxValue)
            .Min();

    /// <summary>Ends what is over, then begins what can begin.</summary>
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
            Safely.Run(() => TryActivateEvent(config), $"The start of {config.GetEventId()}");
    }

    void TryActivateEvent(EventConfig config)
    {
        var state = new EventState(config.GetEventId());
        if (state.IsActive || FindController(config) is not { } controller)
            return;
        if (!_schedules.Get().IsEnabledAndFtaReached(config))
            return;
        if (FindLastTimeWindow(config) is not { } window || window.End <= Now)
            return;
        if (!controller.TryStartEvent())
            return;
        state.StartEventInstance(window, Now);
        controller.OnEventStarted(window.EventInstanceId);
        Safely.Raise(Changed);
    }

    /// <summary>Answers whether one was over.</summary>
    public bool CheckExpiredEvents()
    {
        var hasEnded = false;
        foreach (var config in Events)
        {
            var id = config.GetEventId();
            if (!IsEventActive(id))
                continue;
            Safely.Run(() => EndEventIfExpired(config), $"The end of {id}");
            hasEnded |= !IsEventActive(id);
        }
        return hasEnded;
    }

    /// <summary>Tells who brings the event that it is over, whatever the calendar says.</summary>
    public void ForceExpireEvent(EventConfig config) =>
        FindController(config)?.OnEventExpired(GetLastEventInstanceId(config.GetEventId()));

    /// <summary>As if no event had ever begun.</summary>
    public void ClearData()
    {
        foreach (var config in Events)
            ClearData(config.GetEventId());
    }

    public static void ClearData(EventId id) => new EventState(id).Clear();

    void OnMatchFinished(GameMode mode) => ForceUpdate();

    /// <summary>What begins or ends while the player is at home is met there at once, also after a night.</summary>
    async Task CheckEventsEverySecond()
    {
        while (await Wait.Seconds(SecondsBetweenChecks).WithCancellation(_end.Token))
        {
            if (_nextStart is null)
                continue;
            if (CheckExpiredEvents() || _clock.TryGet()?.LocalNow >= _nextStart)
                EventBus.FireHomeScreenInterruptionPending();
        }
    }

    void EndEventIfExpired(EventConfig config)
    {
        var state = new EventState(config.GetEventId());
        if (!_schedules.Get().IsEnabledAndFtaReached(config))
        {
            // Who brings it looks at the same switch.
            state.IsActive = false;
            return;
        }
        if (
            FindLastTimeWindow(config) is { } window
            && window.EventInstanceId == state.LastEventInstanceId
            && Now <= state.GetEventInstanceEndDate(window)
        )
            return;
        state.IsActive = false;
        FindController(config)?.OnEventExpired(state.LastEventInstanceId);
        Safely.Raise(Changed);
    }

    /// <summary>The one that opened last, though it may be over.</summary>
    EventTimeWindow? FindLastTimeWindow(EventConfig config)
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

    /// <summary>What each line of an event's calendar answers. One that cannot be read is left out.</summary>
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
