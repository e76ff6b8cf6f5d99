using System.ComponentModel.DataAnnotations;
using Cronos;

namespace Tolva2.Configuration;

/// <summary>The events of the calendar. The names are part of the saved state.</summary>
public enum EventId
{
    TeamBattle = 0,
    EndlessRewards = 1,

    /// <summary>Collecting, at any time of the year.</summary>
    CollectToWinSummer = 2,
    KillToWin = 3,
    CollectToWinFall = 4,
    SpecialOffer = 8,
    CollectToWinWinter = 9,
    PaintFrenzy = 10,
    WeeklyMissions = 11,
    DynamicSpecialOffer = 12,
    BattleRoyale = 13,
    NoAds = 14,
    CharacterOutfits = 15,
}

/// <summary>
/// A configuration whose feature comes and goes by the calendar: one or more times when it starts, and for each of them how
/// it goes on.
/// </summary>
[SameLength(
    nameof(Crons),
    nameof(DurationsInHours),
    nameof(BleedingTimesInHours),
    nameof(ScheduleTypes)
)]
public abstract class EventConfig(
    string cron,
    int hours,
    int bleedingHours = 0,
    bool isEnabled = true,
    int firstTimeAppearance = 12
) : OptionalFeatureConfig(isEnabled, firstTimeAppearance)
{
    [CronExpressions]
    public string[] Crons = [cron];
    public int[] DurationsInHours = [hours];

    /// <summary>Who comes late still has so long; 0 ends it with the event.</summary>
    public int[] BleedingTimesInHours = [bleedingHours];

    /// <summary>How far back a start is searched: 0 a day, 1 a week, 2 a month, 3 a year.</summary>
    [Limits(0, 3)]
    public int[] ScheduleTypes = [1];

    public abstract EventId GetEventId();
}

/// <summary>Each text tells times, such as "0 0 * * 5" for the start of each Friday.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class CronExpressionsAttribute : ValidationAttribute
{
    public override bool IsValid(object? value) =>
        value is string[] crons && crons.All(cron => CronExpression.TryParse(cron, out _));
}
