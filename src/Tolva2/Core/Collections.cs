using System.Diagnostics.CodeAnalysis;

namespace Tolva2.Core;

/// <summary>Extension methods that pick an item from a list.</summary>
public static class Collections
{
    /// <summary>
    /// Returns the item at the index or, outside the list, the nearest one. Returns <paramref name="defaultValue"/> if the list
    /// is empty or null.
    /// </summary>
    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static T? GetClamped<T>(
        this IReadOnlyList<T>? items,
        int index,
        T? defaultValue = default
    ) => items is { Count: > 0 } ? items[Math.Clamp(index, 0, items.Count - 1)] : defaultValue;

    /// <summary>
    /// Returns the item at the index. After the end, the list starts again. Index -1 is the last item but one, and lower indices
    /// continue backwards from there.
    /// </summary>
    public static T GetLooped<T>(this IReadOnlyList<T> items, int index) =>
        items[
            index >= 0 ? index % items.Count : items.Count - 1 - (int)(-(long)index % items.Count)
        ];

    /// <summary>Returns a random item, if possible not the one that was picked last from any list of such items.</summary>
    public static T GetRandomItem<T>(this IReadOnlyList<T> items)
    {
        if (items.Count == 0)
            throw new ArgumentException("There is nothing to pick from", nameof(items));
        if (items.Count == 1)
            return items[0];
        var others = items.Where(item => !Equals(item, LastRandomItem<T>.Item)).ToList();
        return LastRandomItem<T>.Item = Dice.Game.Pick(others.Count > 0 ? others : items);
    }

    /// <summary>
    /// Returns a random item. A higher weight makes an item more likely. If all weights are 0, returns the default.
    /// </summary>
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
