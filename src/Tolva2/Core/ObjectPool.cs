namespace Tolva2.Core;

/// <summary>Settings for one kind of object in an <see cref="ObjectPool"/>.</summary>
public sealed record VariantPoolConfig(Template Template)
{
    public string Variant { get; init; } = ObjectPool.DefaultVariant;

    /// <summary>Number of objects that are made in advance.</summary>
    public int InitialSize { get; init; }

    /// <summary>Number of objects to make in the background when none are left, one per frame. 0 for none.</summary>
    public int Increment { get; init; }

    /// <summary>If this many objects are in use, no more are made in the background.</summary>
    public int GrowCap { get; init; }

    /// <summary>Highest number of unused objects to keep. If more are returned, they are destroyed.</summary>
    public int PoolCap { get; init; }
}

/// <summary>
/// Base class for pools that keep objects for reuse. Objects are active while they are in use, and inactive in the pool.
/// </summary>
public abstract class ObjectPool : Component, IService, IDisposable
{
    public const string DefaultVariant = "Default";

    readonly Dictionary<string, VariantPool> _variants = [];

    public IReadOnlyList<VariantPoolConfig> Config { get; init; } = [];

    protected virtual bool IsEnabled => true;

    public void OnServiceInitialize()
    {
        if (!IsEnabled)
            return;
        foreach (var config in Config)
            Register(config);
    }

    public void ReturnAll()
    {
        foreach (var variant in _variants.Values)
            variant.ReturnAll();
    }

    public void Dispose() => ReturnAll();

    protected bool HasVariant(string variant) => _variants.ContainsKey(variant);

    protected void Register(VariantPoolConfig config)
    {
        var variant = new VariantPool(this, config);
        _variants[config.Variant] = variant;
        DelayedCall.NextFrame(variant.Prewarm, owner: this);
    }

    protected SceneObject? GetObject(string variant) => Find(variant)?.GetObject();

    protected void ReturnObject(SceneObject? item, string variant) =>
        Find(variant)?.ReturnObject(item);

    /// <summary>Called when an object is put into the pool, because it was returned or made in advance.</summary>
    protected internal virtual void OnReturn(SceneObject item) { }

    VariantPool? Find(string variant)
    {
        if (_variants.TryGetValue(variant, out var found))
            return found;
        Log.Error($"[{GetType().Name}] Variant pool doesn't exist: {variant}");
        return null;
    }
}

/// <summary>Base class for pools whose objects all have a component of type <typeparamref name="T"/>.</summary>
public abstract class ComponentPool<T> : ObjectPool
    where T : Component
{
    public T? Get(string variant = DefaultVariant) => GetObject(variant)?.Get<T>();

    public void Return(T? item, string variant = DefaultVariant) =>
        ReturnObject(item?.Object, variant);
}

/// <summary>A pool for any kinds of objects. Each kind has a key.</summary>
public sealed class ObjectPoolManager : ObjectPool
{
    /// <summary>Adds a kind of object. If the key already exists, its first template remains in use.</summary>
    public void RegisterTemplate(string key, Template template, int initialSize, int increment)
    {
        if (HasVariant(key))
            Log.Warning(
                $"[PoolService] Pool with key {key} already exists. Skipping registration."
            );
        else
            Register(
                new(template)
                {
                    Variant = key,
                    InitialSize = initialSize,
                    Increment = increment,
                    GrowCap = int.MaxValue,
                    PoolCap = int.MaxValue,
                }
            );
    }

    /// <summary>Takes an object from the pool, resets its position, rotation and scale, and returns its component.</summary>
    public T? Get<T>(string key)
        where T : class
    {
        if (GetObject(key) is not { } item)
            return null;
        item.LocalPosition = Vector3.Zero;
        item.LocalRotation = Quaternion.Identity;
        item.LocalScale = Vector3.One;
        return item.Get<T>();
    }

    /// <summary>Returns an object to the pool. If the key is unknown, the object is destroyed.</summary>
    public void Return(string key, SceneObject? item)
    {
        if (HasVariant(key))
        {
            ReturnObject(item, key);
            return;
        }
        Log.Warning($"[PoolService] Tried to return object to unknown pool: {key}");
        item?.Destroy();
    }
}
