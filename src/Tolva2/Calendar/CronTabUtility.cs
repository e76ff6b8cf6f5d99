using Cronos;

namespace Tolva2.Calendar;

/// <summary>
/// Finds the times that a text such as "0 0 * * 5" tells, by the clock on the player's wall: where that is put forward at
/// midnight, the day begins all the same.
/// </summary>
public static class CronTabUtility
{
    static readonly int[] LookBackDays = [1, 7, 30, 364];

    /// <summary>The last time before now.</summary>
    /// <param name="scheduleType">How far back it may lie, as in <see cref="EventConfig.ScheduleTypes"/>.</param>
    public static DateTime? GetLastDateFromCron(DateTime now, string cron, int scheduleType)
    {
        var days = LookBackDays.ElementAtOrDefault(scheduleType);
        // At the moment in which a week begins, the one before it still counts.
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

    /// <summary>The same date and hour where no clock is ever changed.</summary>
    static DateTime MarkAsUtc(DateTime date) => DateTime.SpecifyKind(date, DateTimeKind.Utc);

    static DateTime MarkAsLocal(DateTime date) => DateTime.SpecifyKind(date, DateTimeKind.Local);
}
