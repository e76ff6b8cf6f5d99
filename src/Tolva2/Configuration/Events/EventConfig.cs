using System.ComponentModel.DataAnnotations;
using Cronos;

namespace Tolva2.Configuration;

/// <summary>Events, and offers with a button on the home screen. Saved data contains these names: do not rename them.</summary>
public enum EventId
{
    TeamBattle = 0,
    EndlessRewards = 1,

    /// <summary>The event in which the player collects objects. It has this ID in every season, not only in summer.</summary>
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
/// Base class for the settings of an event. An event can have several start times: the lists below contain one entry for each of
/// them.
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
    /// <summary>Start times as cron expressions, such as "0 0 * * 5" for the beginning of each Friday.</summary>
    [CronExpressions]
    public string[] Crons = [cron];

    /// <summary>How long the event runs, in hours. It can begin for a player at any time during these hours.</summary>
    public int[] DurationsInHours = [hours];

    /// <summary>How long the event lasts for a player who has joined, in hours. 0 ends it for all at the same time.</summary>
    public int[] BleedingTimesInHours = [bleedingHours];

    /// <summary>How far back to search for the last start: 0 for a day, 1 for a week, 2 for a month, 3 for a year.</summary>
    [Limits(0, 3)]
    public int[] ScheduleTypes = [1];

    public abstract EventId GetEventId();
}

/// <summary>Requires valid cron expressions, such as "0 0 * * 5" for the beginning of each Friday.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class CronExpressionsAttribute : ValidationAttribute
{
    public override bool IsValid(object? value) =>
        value is string[] crons && crons.All(cron => CronExpression.TryParse(cron, out _));
}
