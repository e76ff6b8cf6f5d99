namespace Tolva2.Core;

/// <summary>Makes something once for each key, for whoever asks for the same again and again, such as lists that scroll.</summary>
public sealed class Memoizer<TKey, T>(Func<TKey, T> make)
    where TKey : notnull
{
    /// <summary>Colours that run from one to another would fill it without end.</summary>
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
