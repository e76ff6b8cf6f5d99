using System.Globalization;
using Tolva2.Calendar;
using Tolva2.Cloud;
using Tolva2.Debugging;
using Tolva2.Sdk;
using Tolva2.Tests.Core;
using TimeProvider = Tolva2.Boot.TimeProvider;

namespace Tolva2.Tests.Calendar;

public sealed class EventsTests : GameTest
{
    readonly Race _race = new();
    readonly Battle _battle = new();
    readonly Ladder _ladder = new();

    static EventsController Events => ServiceController.Get<EventsController>();

    static FeatureConfiguration Features => FeatureManager.Configuration;

    /// <summary>Where, what, when a match ends; when that event is over then, and how long it takes until that.</summary>
    public static TheoryData<string, EventId, string, string?, string?> Windows =>
        new()
        {
            // Who comes late to the race still has two days.
            { "Europe/Berlin", EventId.KillToWin, "05-07 12:00", "05-09 12:00", "2.00:00:00" },
            { "Europe/Berlin", EventId.TeamBattle, "05-08 18:00", "05-10 00:00", "1.06:00:00" },
            { "Europe/Berlin", EventId.TeamBattle, "05-10 00:01", null, null },
            // Clocks go forward on the last Sunday of March, and back on that of October.
            { "Europe/Berlin", EventId.EndlessRewards, "03-29 01:00", "03-30 00:00", "22:00:00" },
            { "Europe/Berlin", EventId.EndlessRewards, "10-25 01:00", "10-26 00:00", "1.00:00:00" },
            // This day has no midnight: it begins at one.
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
    [MemberData(nameof(Windows))]
    public void An_event_runs_by_the_players_own_calendar(
        string zone,
        EventId id,
        string match,
        string? end,
        string? left
    )
    {
        Begin(zone, match);
        var config = EventsController.Events.First(config => config.GetEventId() == id);

        Assert.Equal(end is not null, EventsController.IsEventActive(id));
        if (end is null)
            return;
        Assert.Equal(end, $"{Events.GetLastEventEndDate(config):MM-dd HH:mm}");
        Assert.Equal(left, $"{Events.GetEventMissingTime(config):c}"[..left!.Length]);
    }

    [Fact]
    public void Each_week_of_a_year_has_every_event_once_at_the_same_hours()
    {
        Begin("Europe/Berlin", "01-01 00:30");

        for (var hour = 0; hour < 364 * 24; hour++)
        {
            Clock.SetUtc(Clock.UtcNow.AddHours(1));
            FinishMatch();
        }

        Assert.Equal(["Thu 00 - Sat 00", "Wed 00 - Fri 00"], _race.Hours.Order());
        Assert.Equal(["Fri 00 - Sun 00"], _battle.Hours);
        Assert.Equal(["Sun 00 - Mon 00"], _ladder.Hours);
        Assert.Equal((52, 52, 52), (_race.Ended, _battle.Ended, _ladder.Ended));
    }

    [Fact]
    public void A_clock_that_moves_ends_what_belongs_to_another_time()
    {
        Begin("Europe/Berlin", "05-08 18:00");
        var first = EventsController.GetLastEventInstanceId(EventId.TeamBattle);
        var next = Events.GetNextEventStartDate(Features.TeamBattle.Config);
        Assert.Equal("05-15 00:00", $"{next:MM-dd HH:mm}");

        Clock.SetUtc(Clock.UtcNow.AddDays(-7));
        FinishMatch();
        Assert.Equal(1, _battle.Ended);
        Assert.True(EventsController.IsEventActive(EventId.TeamBattle));
        Assert.NotEqual(first, EventsController.GetLastEventInstanceId(EventId.TeamBattle));

        Clock.SetUtc(Clock.UtcNow.AddDays(7));
        FinishMatch();
        Assert.Equal(first, EventsController.GetLastEventInstanceId(EventId.TeamBattle));

        Clock.SetUtc(Clock.UtcNow.AddDays(2)); // nobody plays, and it ends all the same
        RunFrames(2 * Second);
        Assert.False(EventsController.IsEventActive(EventId.TeamBattle));
        Assert.Equal(3, _battle.Ended);
    }

    [Fact]
    public void A_line_that_cannot_be_read_is_told_once_and_costs_only_itself()
    {
        var race = Features.KillToWin.Config;
        race.Crons = ["each Wednesday", "0 0 * * 3"];
        (race.ScheduleTypes, race.DurationsInHours, race.BleedingTimesInHours) = (
            [1, 1],
            [24, 48],
            [0, 0]
        );
        Features.TeamBattle.Config.Crons = ["0 0 * * 55"];

        Begin("Europe/Berlin", "05-07 18:00");
        FinishMatch();

        ExpectError("KillToWin cron: each Wednesday");
        ExpectError("TeamBattle cron: 0 0 * * 55");
        Assert.True(EventsController.IsEventActive(EventId.KillToWin));
        Assert.False(EventsController.IsEventActive(EventId.TeamBattle));
    }

    [Fact]
    public void An_event_waits_for_enough_matches_and_for_who_brings_it()
    {
        Begin("Europe/Berlin", "05-08 18:00", matches: 11);
        FinishMatch();
        Assert.False(EventsController.IsEventActive(EventId.TeamBattle));

        AnalyticsHelper.SetGameCount(12);
        _battle.IsReady = false;
        FinishMatch();
        Assert.False(EventsController.IsEventActive(EventId.TeamBattle));

        _battle.IsReady = true;
        FinishMatch();
        Assert.True(EventsController.IsEventActive(EventId.TeamBattle));

        new DebugTimeController().EditDay(-1); // testers go back, and all begins anew
        Assert.False(EventsController.IsEventActive(EventId.TeamBattle));
    }

    [Fact]
    public void Testers_let_events_run_on_any_day()
    {
        StartServices(
            ServiceControllerIds.ProjectPreloader,
            new SceneObject("Debugger").Add(new TolvaDebugger())
        );
        Begin("Europe/Berlin", "05-05 10:00", matches: 0);
        Enter("Activate to enable/disable events", true);
        Assert.True(EventsController.IsEventActive(EventId.KillToWin));
        Assert.Equal(
            "05-06 00:00",
            $"{Events.GetLastEventEndDate(Features.TeamBattle.Config):MM-dd HH:mm}"
        );

        Enter("Enable Team Battle", false);
        RunFrames(2 * Second);
        Assert.False(EventsController.IsEventActive(EventId.TeamBattle));
        Enter("Enable Team Battle", true);
        Assert.True(EventsController.IsEventActive(EventId.TeamBattle));

        Enter("Activate to enable/disable events", false);
        Assert.False(EventsController.IsEventActive(EventId.KillToWin));
        Assert.Equal((1, 2), (_race.Ended, _battle.Ended));

        static void Enter(string field, bool isOn) =>
            Assert.True(
                ServiceController
                    .Get<TolvaDebugger>()
                    .Draw("Force Events")!
                    .Find(field)!
                    .TrySimulateInput(isOn ? "on" : "off")
            );
    }

    /// <summary>The game starts in this time zone, on a day of 2026.</summary>
    void Begin(string zone, string time, int matches = 12)
    {
        SetTimeZone(zone);
        var local = DateTime.Parse($"2026-{time}", CultureInfo.InvariantCulture);
        Clock.SetUtc(local.ToUniversalTime());
        AnalyticsHelper.SetGameCount(matches);
        StartServices(new TimeProvider(), _race, _battle, _ladder);
        Events.ForceUpdate();
    }

    void FinishMatch()
    {
        RunFrames();
        EventBus.FireGameFinishedAllModes(GameMode.Default);
    }

    sealed class Race() : Brought(EventId.KillToWin);

    sealed class Battle() : Brought(EventId.TeamBattle);

    sealed class Ladder() : Brought(EventId.EndlessRewards);

    /// <summary>Notes when its event runs.</summary>
    abstract class Brought(EventId id) : IService, IEventController
    {
        string? _start;

        public bool IsReady { get; set; } = true;

        public int Ended { get; private set; }

        public HashSet<string> Hours { get; } = [];

        static string Now => $"{Clock.UtcNow.ToLocalTime():ddd HH}";

        public EventId GetEventId() => id;

        public bool TryStartEvent() => IsReady;

        public void OnEventStarted(int instanceId) => _start = Now;

        public void OnEventExpired(int instanceId)
        {
            Ended++;
            Hours.Add($"{_start} - {Now}");
        }
    }
}
