using Tolva2.Debugging;
using Tolva2.Sdk;

namespace Tolva2.Calendar;

/// <summary>Schedule of an event: a cron expression for the start of its time windows, and how long they are open.</summary>
public readonly record struct EventSchedule(
    string Cron,
    int ScheduleType,
    int Hours,
    int BleedingHours
);

/// <summary>
/// Knows the schedule of each event. Testers can override all schedules in the debug menu: then each event takes place every day
/// or, if they switch it off, never.
/// </summary>
public sealed class EventsDebugController : IService, IDebuggable
{
    const string OverrideKey = "EventsDebugController.IsOverriding";
    const string SwitchesKey = "EventsDebugController.EventsEnabled";

    readonly CachedService<EventsController> _events = new();

    public static bool IsCalendarOverriddenByTester => TolvaStorage.GetInt(OverrideKey) == 1;

    public void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "Force Events", order: -70);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ToggleField(
            "Activate to enable/disable events",
            IsCalendarOverriddenByTester,
            OnOverrideChanged
        );
        foreach (var config in EventsController.Events)
            group.ToggleField($"Enable {GetDisplayName(config)}", IsEnabledByTester(config), isOn =>
                OnEventChanged(config, isOn)
            );
    }

    public IEnumerable<EventSchedule> GetCronSchedules(EventConfig config) =>
        IsCalendarOverriddenByTester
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

    /// <summary>Whether the event can take place: it is switched on, and the player has played enough matches for it.</summary>
    public bool IsEnabledAndFtaReached(EventConfig config) =>
        IsCalendarOverriddenByTester
            ? IsEnabledByTester(config)
            : config.GetIsEnabledValue()
                && AnalyticsHelper.GetGameCount() >= config.GetFirstTimeAppearanceValue();

    /// <summary>Called when testers start or stop overriding the schedules. All events start again.</summary>
    void OnOverrideChanged(bool isOverriding)
    {
        if (isOverriding == IsCalendarOverriddenByTester)
            return;
        // Ends the events before ClearData deletes their ids, because the events' controllers still need these.
        if (!isOverriding)
            foreach (var config in EventsController.Events)
                _events.Get().ForceExpireEvent(config);
        TolvaStorage.SetInt(OverrideKey, isOverriding ? 1 : 0);
        _events.Get().ClearData();
        _events.Get().TryActivateEvents();
    }

    /// <summary>Called when testers switch an event on or off. This has no effect until they override the schedules.</summary>
    void OnEventChanged(EventConfig changed, bool isOn)
    {
        if (isOn == IsEnabledByTester(changed))
            return;
        TolvaStorage.SetString(
            SwitchesKey,
            string.Join(
                ',',
                EventsController.Events.Select(config =>
                    (config == changed ? isOn : IsEnabledByTester(config)) ? 1 : 0
                )
            )
        );
        if (!IsCalendarOverriddenByTester)
            return;
        if (isOn)
        {
            EventsController.ClearData(changed.GetEventId());
            _events.Get().TryActivateEvents();
        }
        else
            _events.Get().ForceExpireEvent(changed);
    }

    /// <summary>Whether testers have left the event switched on. This is the default.</summary>
    static bool IsEnabledByTester(EventConfig config) =>
        TolvaStorage
            .GetString(SwitchesKey)
            .Split(',')
            .ElementAtOrDefault(Array.IndexOf(EventsController.Events, config))
            is null
                or ""
                or "1";

    static string GetDisplayName(EventConfig config) =>
        config.GetEventId() switch
        {
            EventId.KillToWin => "Kill To Win",
            EventId.EndlessRewards => "Endless Rewards",
            EventId.CollectToWinSummer => "Collect To Win",
            EventId.TeamBattle => "Team Battle",
            EventId.CharacterOutfits => "Character Outfits",
            EventId.BattleRoyale => "Battle Royale",
            var id => $"{id}",
        };
}
