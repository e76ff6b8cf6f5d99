using Tolva2.Sdk;

namespace Tolva2.Calendar;

/// <summary>When an event can begin, and for how long.</summary>
public readonly record struct EventSchedule(
    string Cron,
    int ScheduleType,
    int Hours,
    int BleedingHours
);

/// <summary>
/// Says when events run: as they are configured, or, for testers, each of them every day or not at all.
/// </summary>
public sealed class EventsDebugController : IService
{
    const string OverrideKey = "EventsDebugController.IsOverriding";
    const string SwitchesKey = "EventsDebugController.EventsEnabled";

    public static bool IsOverriding => TolvaStorage.GetInt(OverrideKey) == 1;

    public IEnumerable<EventSchedule> GetCronSchedules(EventConfig config) =>
        IsOverriding
            ? [new("0 0 * * *", config.ScheduleTypes[0], 24, config.BleedingTimesInHours[0])]
            : config.Crons.Select(
                (cron, i) =>
                    new EventSchedule(
                        cron,
                        config.ScheduleTypes[i],
                        config.DurationsInHours[i],
                        config.BleedingTimesInHours[i]
                    )
            );

    /// <summary>The player can have the event: it is switched on, and enough matches were played.</summary>
    public bool IsEnabledAndFtaReached(EventConfig config) =>
        IsOverriding
            ? IsSwitchedOn(config)
            : config.GetIsEnabledValue()
                && AnalyticsHelper.GetGameCount() >= config.GetFirstTimeAppearanceValue();

    /// <summary>A switch that was never touched is on.</summary>
    static bool IsSwitchedOn(EventConfig config) =>
        TolvaStorage
            .GetString(SwitchesKey)
            .Split(',')
            .ElementAtOrDefault(Array.IndexOf(EventsController.Events, config))
            is null
                or ""
                or "1";
}
