using System.Globalization;
using Newtonsoft.Json;

namespace Tolva2.Events;

/// <summary>A season of the year, with its own object to collect and its own colours.</summary>
/// <param name="StartWeek">ISO week of the year in which the season starts.</param>
public sealed record CollectToWinThemeModel(string Id, int StartWeek, Colour Colour)
{
    [JsonIgnore]
    public Picture CollectibleIcon => CollectibleIcons.GetIcon(Id);

    [JsonIgnore]
    public string Title => $"Collecting/{Id}";
}

/// <summary>Goals and seasons of the event in which the player collects objects. Loaded from collecting.json.</summary>
/// <param name="Goals">Numbers of collected objects that bring a reward, in ascending order.</param>
public sealed record CollectToWinModel(int[] Goals, CollectToWinThemeModel[] Themes)
{
    public CollectToWinThemeModel GetTheme(DateTime date)
    {
        var week = ISOWeek.GetWeekOfYear(date);
        return Themes.Where(theme => theme.StartWeek <= week).MaxBy(theme => theme.StartWeek)
            ?? Themes[0];
    }

    /// <summary>Returns the smallest goal that is not below the count, or the last goal if all are below it.</summary>
    public int GetCurrentGoal(int collectedCount) =>
        Goals.FirstOrDefault(goal => goal >= collectedCount, Goals[^1]);

    /// <summary>Returns the progress from 0 to 1. Each goal is an equal part of it, even if it needs more objects.</summary>
    public float CalculateProgress(int count)
    {
        var reached = 0f;
        var last = 0;
        foreach (var goal in Goals)
        {
            reached += Math.Clamp((count - last) / (float)(goal - last), 0, 1);
            last = goal;
        }
        return reached / Goals.Length;
    }
}
