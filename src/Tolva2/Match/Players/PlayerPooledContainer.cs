namespace Tolva2.Match;

/// <summary>Holds the elements above one character, such as a health bar. They come from object pools and return there.</summary>
public class PlayerPooledContainer : Component, IDisposable
{
    readonly CachedService<ObjectPoolManager> _pools = new();
    readonly Dictionary<string, SceneObject> _elements = [];

    /// <summary>
    /// Returns the element from this pool that is already above the character, or a new one. Null if there is no such pool.
    /// </summary>
    public T? GetOrCreateElement<T>(string poolKey)
        where T : class
    {
        if (_elements.Remove(poolKey, out var held) && held.IsAlive())
        {
            if (held.Get<T>() is { } known)
            {
                _elements[poolKey] = held;
                held.IsActive = true;
                return known;
            }
            _pools.Get().Return(poolKey, held);
        }
        if (_pools.Get().Get<T>(poolKey) is not { } element)
        {
            Log.Error($"Couldn't get object from pool with key: {poolKey}");
            return null;
        }
        var thing = ((Component)(object)element).Object;
        thing.SetParent(Object, keepWorldPlacement: false);
        _elements[poolKey] = thing;
        return element;
    }

    public void Dispose()
    {
        if (_pools.TryGet() is { } pools)
            foreach (var (key, thing) in _elements)
                if (thing.IsAlive())
                    pools.Return(key, thing);
        _elements.Clear();
    }
}
