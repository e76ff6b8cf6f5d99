using Tolva2.Calendar;
using Tolva2.Journey;
using Tolva2.Reminders;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Reminders;

public sealed class ReminderTests : FullGameTest
{
    static readonly DateTime MondayNoon = new DateTime(
        2026,
        5,
        4,
        12,
        0,
        0,
        DateTimeKind.Local
    ).ToUniversalTime();

    readonly List<string> _sentTitles = [];

    static LocalNotificationManager Reminders => ServiceController.Get<LocalNotificationManager>();

    [Theory]
    [InlineData("RemindMe", 10)]
    [InlineData("NoThanks", 0)]
    public void The_player_is_asked_only_once_about_reminders_and_the_answer_is_kept_after_a_restart(
        string buttonName,
        int reminderCount
    )
    {
        OpenReminderQuestion();
        Tap(buttonName);
        RunFrames(Second);

        Assert.Equal(reminderCount, Reminders.PlannedReminders.Count);
        Assert.False(Reminders.CheckAndShow());
        RestartProgram();
        Clock.SetUtc(MondayNoon.AddDays(1));
        Start();
        Assert.Equal(reminderCount, Reminders.PlannedReminders.Count);
        if (reminderCount > 0)
            Assert.Equal(3, GetHoursUntilReminder(200, MondayNoon.AddDays(1)), 0.1);
    }

    [Fact]
    public void Reminders_that_fall_due_while_the_player_is_in_the_game_are_never_sent()
    {
        OpenReminderQuestion();
        Tap("RemindMe");
        Clock.SetUtc(MondayNoon.AddHours(4)); // the first reminder was due an hour ago
        RunFrames();

        for (var hour = 4; hour <= 13; hour++)
            App.RaiseBackgroundTick(MondayNoon.AddHours(hour));

        Assert.Equal(["Your rivals are waiting! 👊", "Your rivals are waiting! 👊"], _sentTitles);
        Assert.Equal(7, Reminders.PlannedReminders.Count);

        // The computer was asleep for some days. The missed reminders must not all be sent now.
        App.RaiseBackgroundTick(MondayNoon.AddDays(8));
        Assert.Equal(3, _sentTitles.Count);
        Assert.Empty(Reminders.PlannedReminders);
    }

    [Fact]
    public void Planned_reminders_are_translated_again_when_the_player_changes_the_language()
    {
        OpenReminderQuestion();
        Tap("RemindMe");

        LocalizationManager.SetLanguage(SupportedLanguage.German);
        var reminder = Reminders.PlannedReminders[0];
        LocalizationManager.SetLanguage(SupportedLanguage.English);

        Assert.Equal("Deine Gegner warten auf dich! 👊", reminder.Title);
    }

    [Theory]
    [InlineData(false, new string[0])] // journeys have no attacks until the world league
    [InlineData(true, new[] { "They want it back!" })]
    public void Players_on_the_journey_get_reminders_only_after_they_have_joined_the_world_league(
        bool isInLeague,
        string[] expectedTitles
    )
    {
        ConfigurationFiles = [Path.Combine(AppContext.BaseDirectory, "with-journey.json")];
        RestartProgram();
        Start();
        var campaign = ServiceController.Get<JourneyController>().DataModel;
        campaign.IsInWorldLeague = campaign.IsWorldLeagueIntroCompleted = isInLeague;
        OpenReminderQuestion();

        Tap("RemindMe");

        Assert.Equal(
            expectedTitles,
            Reminders.PlannedReminders.Select(reminder => reminder.Title).Distinct()
        );
        Assert.DoesNotContain(Reminders.PlannedReminders, reminder =>
            reminder.Body.Contains("shield")
        );
    }

    [Fact]
    public void Event_reminders_are_sent_8_hours_after_the_start_of_an_event_or_4_hours_before_its_end()
    {
        var features = FeatureManager.Configuration;
        features.EventLocalNotification.Config.IsEnabled = true;
        features.KillToWin.Config.IsEnabled = features.TeamBattle.Config.IsEnabled = true;
        OpenReminderQuestion();
        // Friday at 18:00. A team battle is running, and ends 30 hours later when Sunday begins.
        Clock.SetUtc(MondayNoon.AddDays(4).AddHours(6));
        new EventState(EventId.TeamBattle).StartEventInstance(
            new(MondayNoon.ToLocalTime().Date.AddDays(4), Hours: 48, BleedingHours: 0),
            Clock.UtcNow
        );

        Tap("RemindMe");

        Assert.Equal(30 - 4, GetHoursUntilReminder(302, MondayNoon.AddDays(4).AddHours(6)), 0.1);
        // The next kill race starts on Wednesday of the next week, and its reminder comes at 08:00.
        Assert.Equal((9 * 24) - 4, GetHoursUntilReminder(301, MondayNoon), 0.1);
    }

    void OpenReminderQuestion()
    {
        Clock.SetUtc(MondayNoon);
        DesktopNotifications.Send = reminder => _sentTitles.Add(reminder.Title);
        AnalyticsHelper.SetGameCount(20);
        ServiceController.Get<HomeController>().Open();
        Assert.True(Reminders.CheckAndShow());
        RunFrames(2 * Second);
    }

    static double GetHoursUntilReminder(int id, DateTime from) =>
        (Reminders.PlannedReminders.Single(reminder => reminder.Id == id).DueUtc - from).TotalHours;
}
