using System.Globalization;
using Newtonsoft.Json;

namespace Tolva2.Events;

/// <summary>A time of the year, with its own thing to collect.</summary>
/// <param name="StartWeek">From this week of the year on.</param>
/// <param name="Light">In the middle of the screen; <paramref name="Foot"/> is below.</param>
public sealed record CollectToWinThemeModel(
    string Id,
    int StartWeek,
    Colour Colour,
    Colour Light,
    Colour Foot
)
{
    [JsonIgnore]
    public Picture CollectibleIcon => CollectibleIcons.GetIcon(Id);

    [JsonIgnore]
    public string Title => $"Collecting/{Id}";
}

/// <summary>What is collected when, and how much of it.</summary>
/// <param name="Goals">The sums that bring a reward, rising.</param>
public sealed record CollectToWinModel(int[] Goals, CollectToWinThemeModel[] Themes)
{
    public CollectToWinThemeModel GetTheme(DateTime date)
    {
        var week = ISOWeek.GetWeekOfYear(date);
        return Themes.Where(theme => theme.StartWeek <= week).MaxBy(theme => theme.StartWeek)
            ?? Themes[0];
    }

    /// <summary>The goal that a sum leads to, or has just reached. Beyond the last one there is no other.</summary>
    public int GetCurrentGoal(int collectedCount) =>
        Goals.FirstOrDefault(goal => goal >= collectedCount, Goals[^1]);

    /// <summary>A share from 0 to 1, in which the way to each goal is equally long.</summary>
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
