using System.Globalization;
using Tolva2.Calendar;
using Tolva2.Cloud;
using Tolva2.Debugging;
using Tolva2.Sdk;
using Tolva2.Tests.Core;
using TimeProvider = Tolva2.Boot.TimeProvider;

namespace Tolva2.Tests.Calendar;

public sealed class EventCalendarTests : GameTest
{
    readonly FakeKillRace _race = new();
    readonly FakeTeamBattle _battle = new();
    readonly FakeEndlessRewards _ladder = new();

    static EventsController Events => ServiceController.Get<EventsController>();

    static FeatureConfiguration Features => FeatureManager.Configuration;

    /// <summary>
    /// Time zone, event, and the time at which a match ends. Then the end of the event and the time left, or null if the event is
    /// not running.
    /// </summary>
    public static TheoryData<string, EventId, string, string?, string?> EventTimes =>
        new()
        {
            // The race lasts two days from the time at which the player joins.
            { "Europe/Berlin", EventId.KillToWin, "05-07 12:00", "05-09 12:00", "2.00:00:00" },
            { "Europe/Berlin", EventId.TeamBattle, "05-08 18:00", "05-10 00:00", "1.06:00:00" },
            { "Europe/Berlin", EventId.TeamBattle, "05-10 00:01", null, null },
            // Clocks go forward on the last Sunday in March and back on the last Sunday in October.
            { "Europe/Berlin", EventId.EndlessRewards, "03-29 01:00", "03-30 00:00", "22:00:00" },
            { "Europe/Berlin", EventId.EndlessRewards, "10-25 01:00", "10-26 00:00", "1.00:00:00" },
            // In Chile, this day begins at 01:00, because the clocks go forward at midnight.
            {
                "America/Santiago",
                EventId.EndlessRewards,
                "09-06 01:30",
                "09-07 00:00",
                "22:30:00"
            },
            { "Pacific/Kiritimati", EventId.KillToWin, "12-29 23:59", null, null },
            { "Pacific/Kiritimati", EventId.KillToWin, "12-30 00:01", "01-01 00:01", "2.00:00:00" },
        };

    [Theory]
    [MemberData(nameof(EventTimes))]
    public void Events_start_and_end_in_the_local_time_of_the_player_even_on_days_when_the_clocks_change(
        string timeZone,
        EventId id,
        string matchEnd,
        string? eventEnd,
        string? timeLeft
    )
    {
        StartGameAt(timeZone, matchEnd);
        var config = EventsController.Events.First(config => config.GetEventId() == id);

        Assert.Equal(eventEnd is not null, EventsController.IsEventActive(id));
        if (eventEnd is null)
            return;
        Assert.Equal(eventEnd, $"{Events.GetLastEventEndDate(config):MM-dd HH:mm}");
        Assert.Equal(timeLeft, $"{Events.GetEventMissingTime(config):c}"[..timeLeft!.Length]);
    }

    [Fact]
    public void Every_event_runs_once_a_week_at_the_same_hours_all_year()
    {
        StartGameAt("Europe/Berlin", "01-01 00:30");

        for (var hour = 0; hour < 364 * 24; hour++)
        {
            Clock.SetUtc(Clock.UtcNow.AddHours(1));
            FinishMatch();
        }

        Assert.Equal(["Thu 00 - Sat 00", "Wed 00 - Fri 00"], _race.RunTimes.Order());
        Assert.Equal(["Fri 00 - Sun 00"], _battle.RunTimes);
        Assert.Equal(["Sun 00 - Mon 00"], _ladder.RunTimes);
        Assert.Equal((52, 52, 52), (_race.EndCount, _battle.EndCount, _ladder.EndCount));
    }

    [Fact]
    public void Moving_the_clock_by_a_week_ends_a_running_event_and_starts_the_one_of_the_new_week()
    {
        StartGameAt("Europe/Berlin", "05-08 18:00");
        var first = EventsController.GetLastEventInstanceId(EventId.TeamBattle);
        var next = Events.GetNextEventStartDate(Features.TeamBattle.Config);
        Assert.Equal("05-15 00:00", $"{next:MM-dd HH:mm}");

        Clock.SetUtc(Clock.UtcNow.AddDays(-7));
        FinishMatch();
        Assert.Equal(1, _battle.EndCount);
        Assert.True(EventsController.IsEventActive(EventId.TeamBattle));
        Assert.NotEqual(first, EventsController.GetLastEventInstanceId(EventId.TeamBattle));

        Clock.SetUtc(Clock.UtcNow.AddDays(7));
        FinishMatch();
        Assert.Equal(first, EventsController.GetLastEventInstanceId(EventId.TeamBattle));

        Clock.SetUtc(Clock.UtcNow.AddDays(2)); // the event ends even if no match is played
        RunFrames(2 * Second);
        Assert.False(EventsController.IsEventActive(EventId.TeamBattle));
        Assert.Equal(3, _battle.EndCount);
    }

    [Fact]
    public void An_invalid_line_in_the_event_calendar_is_logged_once_and_the_other_lines_still_apply()
    {
        var race = Features.KillToWin.Config;
        race.Crons = ["each Wednesday", "0 0 * * 3"];
        (race.ScheduleTypes, race.DurationsInHours, race.BleedingTimesInHours) = (
            [1, 1],
            [24, 48],
            [0, 0]
        );
        Features.TeamBattle.Config.Crons = ["0 0 * * 55"];

        StartGameAt("Europe/Berlin", "05-07 18:00");
        FinishMatch();

        ExpectError("KillToWin cron: each Wednesday");
        ExpectError("TeamBattle cron: 0 0 * * 55");
        Assert.True(EventsController.IsEventActive(EventId.KillToWin));
        Assert.False(EventsController.IsEventActive(EventId.TeamBattle));
    }

    [Fact]
    public void An_event_starts_only_after_12_matches_and_only_if_the_service_of_that_event_is_ready()
    {
        StartGameAt("Europe/Berlin", "05-08 18:00", matchCount: 11);
        FinishMatch();
        Assert.False(EventsController.IsEventActive(EventId.TeamBattle));

        AnalyticsHelper.SetGameCount(12);
        _battle.IsReady = false;
        FinishMatch();
        Assert.False(EventsController.IsEventActive(EventId.TeamBattle));

        _battle.IsReady = true;
        FinishMatch();
        Assert.True(EventsController.IsEventActive(EventId.TeamBattle));

        new DebugTimeController().EditDay(-1); // going back a day resets the events
        Assert.False(EventsController.IsEventActive(EventId.TeamBattle));
    }

    [Fact]
    public void Testers_can_switch_events_on_and_off_on_any_day_in_the_debug_menu()
    {
        StartGameAt("Europe/Berlin", "05-05 10:00", matchCount: 0);
        SetToggle("Activate to enable/disable events", true);
        Assert.True(EventsController.IsEventActive(EventId.KillToWin));
        Assert.Equal(
            "05-06 00:00",
            $"{Events.GetLastEventEndDate(Features.TeamBattle.Config):MM-dd HH:mm}"
        );

        SetToggle("Enable Team Battle", false);
        RunFrames(2 * Second);
        Assert.False(EventsController.IsEventActive(EventId.TeamBattle));
        SetToggle("Enable Team Battle", true);
        Assert.True(EventsController.IsEventActive(EventId.TeamBattle));

        SetToggle("Activate to enable/disable events", false);
        Assert.False(EventsController.IsEventActive(EventId.KillToWin));
        Assert.Equal((1, 2), (_race.EndCount, _battle.EndCount));

        static void SetToggle(string field, bool isOn) =>
            Assert.True(
                ServiceController
                    .Get<TolvaDebugger>()
                    .BuildPage("Force Events")!
                    .Find(field)!
                    .TrySimulateInput(isOn ? "on" : "off")
            );
    }

    /// <summary>Starts the game at a local time in 2026, such as "05-07 12:00".</summary>
    void StartGameAt(string timeZone, string localTime, int matchCount = 12)
    {
        SetTimeZone(timeZone);
        var local = DateTime.Parse($"2026-{localTime}", CultureInfo.InvariantCulture);
        Clock.SetUtc(local.ToUniversalTime());
        AnalyticsHelper.SetGameCount(matchCount);
        StartServices(new TimeProvider(), _race, _battle, _ladder);
        Events.ForceUpdate();
    }

    void FinishMatch()
    {
        RunFrames();
        EventBus.FireGameFinishedAllModes(GameMode.Default);
    }

    sealed class FakeKillRace() : FakeEventController(EventId.KillToWin);

    sealed class FakeTeamBattle() : FakeEventController(EventId.TeamBattle);

    sealed class FakeEndlessRewards() : FakeEventController(EventId.EndlessRewards);

    /// <summary>Event that records when it starts and ends.</summary>
    abstract class FakeEventController(EventId id) : IService, IEventController
    {
        string? _start;

        public bool IsReady { get; set; } = true;

        public int EndCount { get; private set; }

        public HashSet<string> RunTimes { get; } = [];

        static string Now => $"{Clock.UtcNow.ToLocalTime():ddd HH}";

        public EventId GetEventId() => id;

        public bool TryStartEvent() => IsReady;

        public void OnEventStarted(int instanceId) => _start = Now;

        public void OnEventExpired(int instanceId)
        {
            EndCount++;
            RunTimes.Add($"{_start} - {Now}");
        }
    }
}
