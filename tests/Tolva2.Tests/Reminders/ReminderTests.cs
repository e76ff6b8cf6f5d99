using Tolva2.Calendar;
using Tolva2.Journey;
using Tolva2.Reminders;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Reminders;

public sealed class ReminderTests : MenuTest
{
    /// <summary>A Monday.</summary>
    static readonly DateTime Begin = new DateTime(
        2026,
        5,
        4,
        12,
        0,
        0,
        DateTimeKind.Local
    ).ToUniversalTime();

    readonly List<string> _sent = [];

    static LocalNotificationManager Reminders => ServiceController.Get<LocalNotificationManager>();

    [Theory]
    [InlineData("RemindMe", 10)]
    [InlineData("NoThanks", 0)]
    public void The_question_is_asked_once_and_decides(string answer, int planned)
    {
        BeAsked();
        Tap(answer);
        Run(Second);

        Assert.Equal(planned, Reminders.PlannedReminders.Count);
        Assert.False(Reminders.CheckAndShow());
        Relaunch();
        Clock.SetUtc(Begin.AddDays(1));
        Start();
        Assert.Equal(planned, Reminders.PlannedReminders.Count);
        if (planned > 0)
            Assert.Equal(3, HoursUntil(200, Begin.AddDays(1)), 0.1);
    }

    [Fact]
    public void What_is_due_while_somebody_plays_is_left_out_and_the_rest_is_sent_once()
    {
        BeAsked();
        Tap("RemindMe");
        Clock.SetUtc(Begin.AddHours(4)); // the first was due an hour ago
        Run();

        for (var hour = 4; hour <= 13; hour++)
            App.RaiseBackgroundTick(Begin.AddHours(hour));

        Assert.Equal(["Your rivals are waiting! 👊", "Your rivals are waiting! 👊"], _sent);
        Assert.Equal(7, Reminders.PlannedReminders.Count);

        // The machine sleeps for a while
        App.RaiseBackgroundTick(Begin.AddDays(8));
        Assert.Equal(3, _sent.Count);
        Assert.Empty(Reminders.PlannedReminders);
    }

    [Theory]
    [InlineData(false, new string[0])] // nobody attacks
    [InlineData(true, new[] { "They want it back!" })]
    public void On_the_journey_nobody_speaks_of_shields(bool isInLeague, string[] titles)
    {
        Configurations = [Path.Combine(AppContext.BaseDirectory, "with-journey.json")];
        Relaunch();
        Start();
        var campaign = ServiceController.Get<JourneyController>().DataModel;
        campaign.IsInWorldLeague = campaign.IsWorldLeagueIntroCompleted = isInLeague;
        BeAsked();

        Tap("RemindMe");

        Assert.Equal(
            titles,
            Reminders.PlannedReminders.Select(reminder => reminder.Title).Distinct()
        );
        Assert.DoesNotContain(Reminders.PlannedReminders, reminder =>
            reminder.Body.Contains("shield")
        );
    }

    [Fact]
    public void Events_are_announced_after_their_start_and_before_their_end()
    {
        var features = FeatureManager.Configuration;
        features.EventLocalNotification.Config.IsEnabled = true;
        features.KillToWin.Config.IsEnabled = features.TeamBattle.Config.IsEnabled = true;
        BeAsked();
        // On Friday evening the teams fight until Sunday.
        Clock.SetUtc(Begin.AddDays(4).AddHours(6));
        new EventState(EventId.TeamBattle).StartInstance(
            new(Begin.ToLocalTime().Date.AddDays(4), Hours: 48, BleedingHours: 0),
            Clock.UtcNow
        );

        Tap("RemindMe");

        Assert.Equal(30 - 4, HoursUntil(302, Begin.AddDays(4).AddHours(6)), 0.1);
        // On Wednesday at eight in the morning
        Assert.Equal((9 * 24) - 4, HoursUntil(301, Begin), 0.1);
    }

    void BeAsked()
    {
        Clock.SetUtc(Begin);
        DesktopNotifications.Send = reminder => _sent.Add(reminder.Title);
        AnalyticsHelper.SetGameCount(20);
        ServiceController.Get<HomeController>().Open();
        Assert.True(Reminders.CheckAndShow());
        Run(2 * Second);
    }

    static double HoursUntil(int id, DateTime from) =>
        (Reminders.PlannedReminders.Single(reminder => reminder.Id == id).DueUtc - from).TotalHours;
}
