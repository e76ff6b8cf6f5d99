using Cronos;

namespace Tolva2.Calendar;

/// <summary>
/// Finds the times described by a cron expression, such as "0 0 * * 5" for the start of each Friday. All times are local.
/// Daylight saving time is ignored, so that an event still starts if the clocks skip its hour.
/// </summary>
public static class CronTabUtility
{
    static readonly int[] LookBackDays = [1, 7, 30, 364];

    /// <summary>Returns the last matching time before now, or null if it is too long ago for the scheduleType.</summary>
    /// <param name="scheduleType">How far back to search: 0 for a day, 1 for a week, 2 for a month, 3 for a year.</param>
    public static DateTime? GetLastDateFromCron(DateTime now, string cron, int scheduleType)
    {
        var days = LookBackDays.ElementAtOrDefault(scheduleType);
        // The search includes the start of the period, but not now itself. Exactly when a week begins, it still finds the
        // previous week.
        return CronExpression
            .Parse(cron)
            .GetOccurrences(MarkAsUtc(now.AddDays(-days)), MarkAsUtc(now), fromInclusive: days > 0)
            .Select(date => (DateTime?)MarkAsLocal(date))
            .LastOrDefault();
    }

    public static DateTime? GetNextDateFromCron(DateTime now, string cron) =>
        CronExpression.Parse(cron).GetNextOccurrence(MarkAsUtc(now)) is { } date
            ? MarkAsLocal(date)
            : null;

    /// <summary>Returns the same date and time marked as UTC, so that the cron library ignores daylight saving time.</summary>
    static DateTime MarkAsUtc(DateTime date) => DateTime.SpecifyKind(date, DateTimeKind.Utc);

    static DateTime MarkAsLocal(DateTime date) => DateTime.SpecifyKind(date, DateTimeKind.Local);
}
