using System.Diagnostics.CodeAnalysis;

namespace Tolva2.Core;

/// <summary>Ways to reach into a list that it does not know itself.</summary>
public static class Collections
{
    /// <summary>The item at the index, or the nearest end of the list; the given one where there is no item.</summary>
    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static T? GetClamped<T>(
        this IReadOnlyList<T>? items,
        int index,
        T? defaultValue = default
    ) => items is { Count: > 0 } ? items[Math.Clamp(index, 0, items.Count - 1)] : defaultValue;

    /// <summary>The item at the index, going round as often as needed; below 0 it counts back, from the last but one.</summary>
    public static T GetLooped<T>(this IReadOnlyList<T> items, int index) =>
        items[
            index >= 0 ? index % items.Count : items.Count - 1 - (int)(-(long)index % items.Count)
        ];

    /// <summary>A random item, but not the one that was picked last among items of this type.</summary>
    public static T GetRandomItem<T>(this IReadOnlyList<T> items)
    {
        if (items.Count == 0)
            throw new ArgumentException("There is nothing to pick from", nameof(items));
        if (items.Count == 1)
            return items[0];
        var others = items.Where(item => !Equals(item, LastRandomItem<T>.Item)).ToList();
        return LastRandomItem<T>.Item = Dice.Game.Pick(others.Count > 0 ? others : items);
    }

    /// <summary>Picks heavy items more often; nothing where nothing has a weight.</summary>
    public static T? PickWeighted<T>(this Dice dice, IReadOnlyList<T> items, Func<T, int> getWeight)
    {
        var sum = items.Sum(item => Math.Max(0, getWeight(item)));
        if (sum == 0)
            return default;
        var drawn = dice.Next(sum);
        return items.First(item => (drawn -= Math.Max(0, getWeight(item))) < 0);
    }

    static class LastRandomItem<T>
    {
        public static T? Item { get; set; }
    }
}
