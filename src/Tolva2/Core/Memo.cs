namespace Tolva2.Core;

/// <summary>Makes something once for each key, for whoever asks for the same again and again, such as lists that scroll.</summary>
public sealed class Memo<TKey, T>(Func<TKey, T> make)
    where TKey : notnull
{
    /// <summary>Colours that run from one to another would fill it without end.</summary>
    const int Most = 1000;

    readonly Dictionary<TKey, T> _made = [];

    public T this[TKey key]
    {
        get
        {
            if (_made.TryGetValue(key, out var known))
                return known;
            if (_made.Count >= Most)
                _made.Clear();
            return _made[key] = make(key);
        }
    }
}
