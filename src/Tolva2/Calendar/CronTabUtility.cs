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
            .GetOccurrences(OnPaper(now.AddDays(-days)), OnPaper(now), fromInclusive: days > 0)
            .Select(date => (DateTime?)OnWall(date))
            .LastOrDefault();
    }

    public static DateTime? GetNextDateFromCron(DateTime now, string cron) =>
        CronExpression.Parse(cron).GetNextOccurrence(OnPaper(now)) is { } date
            ? OnWall(date)
            : null;

    /// <summary>The same date and hour where no clock is ever changed.</summary>
    static DateTime OnPaper(DateTime date) => DateTime.SpecifyKind(date, DateTimeKind.Utc);

    static DateTime OnWall(DateTime date) => DateTime.SpecifyKind(date, DateTimeKind.Local);
}
