using Tolva2.Calendar;
using Tolva2.Cloud;
using Tolva2.Sdk;

namespace Tolva2.Reminders;

/// <summary>One for each event of the calendar: that it has begun, or that it will soon be over.</summary>
static class EventReminders
{
    /// <param name="Id">Of the reminder of the end; the one of the beginning has the next.</param>
    sealed record Words(
        int Id,
        EventConfig Event,
        (string Title, string Body) Start,
        (string Title, string Body) End
    );

    static FeatureConfiguration Features => FeatureManager.Configuration;

    static EventLocalNotificationConfig Config => Features.EventLocalNotification.Config;

    static Words[] All =>
        [
            new(
                300,
                Features.KillToWin.Config,
                (Config.KillToWinStartTitle, Config.KillToWinStartBody),
                (Config.KillToWinEndTitle, Config.KillToWinEndBody)
            ),
            new(
                302,
                Features.TeamBattle.Config,
                (Config.TeamBattleStartTitle, Config.TeamBattleStartBody),
                (Config.TeamBattleEndTitle, Config.TeamBattleEndBody)
            ),
            new(
                304,
                Features.CollectToWin.Config,
                (Config.CollectToWinStartTitle, Config.CollectToWinStartBody),
                (Config.CollectToWinEndTitle, Config.CollectToWinEndBody)
            ),
        ];

    public static IEnumerable<Reminder> Plan()
    {
        var schedules = ServiceController.Get<EventsDebugController>();
        return All.Where(words => schedules.IsEnabledAndFtaReached(words.Event))
            .Select(Plan)
            .OfType<Reminder>();
    }

    static Reminder? Plan(Words words)
    {
        var events = ServiceController.Get<EventsController>();
        if (!EventsController.IsEventActive(words.Event.GetEventId()))
        {
            var start = events.GetNextEventStartDate(words.Event);
            return start == DateTime.MaxValue
                ? null
                : Make(words.Id + 1, words.Start, TimeUntil(start), Config.SendHoursAfterStarting);
        }
        var left = events.GetEventMissingTime(words.Event);
        return left.TotalHours > Config.SendHoursBeforeEnding
            ? Make(words.Id, words.End, left, -Config.SendHoursBeforeEnding)
            : null;
    }

    static TimeSpan TimeUntil(DateTime date) =>
        ServiceController.Get<ITimeController>().TimeUntil(date);

    static Reminder Make(int id, (string Title, string Body) terms, TimeSpan after, int hours) =>
        new(
            id,
            Clock.UtcNow + after + TimeSpan.FromHours(hours),
            LocalizationManager.GetTranslation($"EventNotifications/{terms.Title}"),
            LocalizationManager.GetTranslation($"EventNotifications/{terms.Body}")
        );
}
