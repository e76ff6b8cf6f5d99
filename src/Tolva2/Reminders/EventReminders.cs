using Tolva2.Calendar;
using Tolva2.Cloud;
using Tolva2.Sdk;

namespace Tolva2.Reminders;

/// <summary>Plans one reminder for each event: that it has started or, if it is active now, that it will end soon.</summary>
static class EventReminders
{
    /// <summary>An event with the texts of its two reminders.</summary>
    /// <param name="Id">Id of the reminder that the event will end. The reminder of its start has the next id.</param>
    sealed record ReminderTexts(
        int Id,
        EventConfig Event,
        (string Title, string Body) Start,
        (string Title, string Body) End
    );

    static FeatureConfiguration Features => FeatureManager.Configuration;

    static EventLocalNotificationConfig Config => Features.EventLocalNotification.Config;

    static ReminderTexts[] All =>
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

    public static IEnumerable<Reminder> PlanNext()
    {
        var schedules = ServiceController.Get<EventsDebugController>();
        return All.Where(words => schedules.IsEnabledAndFtaReached(words.Event))
            .Select(PlanNext)
            .OfType<Reminder>();
    }

    static Reminder? PlanNext(ReminderTexts texts)
    {
        var events = ServiceController.Get<EventsController>();
        if (!EventsController.IsEventActive(texts.Event.GetEventId()))
        {
            var start = events.GetNextEventStartDate(texts.Event);
            return start == DateTime.MaxValue
                ? null
                : MakeReminder(
                    texts.Id + 1,
                    texts.Start,
                    TimeUntil(start),
                    Config.SendHoursAfterStarting
                );
        }
        var left = events.GetEventMissingTime(texts.Event);
        return left.TotalHours > Config.SendHoursBeforeEnding
            ? MakeReminder(texts.Id, texts.End, left, -Config.SendHoursBeforeEnding)
            : null;
    }

    static TimeSpan TimeUntil(DateTime date) =>
        ServiceController.Get<ITimeController>().TimeUntil(date);

    static Reminder MakeReminder(
        int id,
        (string Title, string Body) translationKeys,
        TimeSpan timeUntilEvent,
        int hoursOffset
    ) =>
        new(
            id,
            Clock.UtcNow + timeUntilEvent + TimeSpan.FromHours(hoursOffset),
            LocalizationManager.GetTranslation($"EventNotifications/{translationKeys.Title}"),
            LocalizationManager.GetTranslation($"EventNotifications/{translationKeys.Body}")
        );
}
