namespace Tolva2.Core;

/// <summary>A cache that makes an object for each key only once, for example for a list that scrolls.</summary>
public sealed class Memoizer<TKey, T>(Func<TKey, T> make)
    where TKey : notnull
{
    /// <summary>When the cache is full, it is cleared. Animated colours, for example, would fill it without end.</summary>
    const int MaxItems = 1000;

    readonly Dictionary<TKey, T> _cachedItems = [];

    public T this[TKey key]
    {
        get
        {
            if (_cachedItems.TryGetValue(key, out var known))
                return known;
            if (_cachedItems.Count >= MaxItems)
                _cachedItems.Clear();
            return _cachedItems[key] = make(key);
        }
    }
}
