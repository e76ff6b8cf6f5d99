namespace Tolva2.Core;

/// <summary>What a pool keeps ready under one name.</summary>
public sealed record VariantPoolConfig(Template Template)
{
    public string Variant { get; init; } = ObjectPool.DefaultVariant;

    /// <summary>How many are made before the first one is needed.</summary>
    public int InitialSize { get; init; }

    /// <summary>How many are made in the background once the last one is taken, one a frame; 0 for none.</summary>
    public int Increment { get; init; }

    /// <summary>The background stops where so many are in use.</summary>
    public int GrowCap { get; init; }

    /// <summary>The most that wait; what comes back beyond it is destroyed.</summary>
    public int PoolCap { get; init; }
}

/// <summary>
/// Keeps objects ready, hands them out switched on and takes them back switched off. A pool is a service of its scene.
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

    /// <summary>The last that happens to an object before it waits; not called where it is destroyed.</summary>
    protected internal virtual void OnReturn(SceneObject item) { }

    VariantPool? Find(string variant)
    {
        if (_variants.TryGetValue(variant, out var found))
            return found;
        Log.Error($"[{GetType().Name}] Variant pool doesn't exist: {variant}");
        return null;
    }
}

/// <summary>A pool of objects that are all known by the same component.</summary>
public abstract class ComponentPool<T> : ObjectPool
    where T : Component
{
    public T? Get(string variant = DefaultVariant) => GetObject(variant)?.Get<T>();

    public void Return(T? item, string variant = DefaultVariant) =>
        ReturnObject(item?.Object, variant);
}

/// <summary>A pool of all kinds of objects, found by a key.</summary>
public sealed class ObjectPoolManager : ObjectPool
{
    /// <summary>The first pool of a key stays, since things of it may be in use.</summary>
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

    /// <summary>The object lies where its parent lies, whatever was done to it before.</summary>
    public T? Get<T>(string key)
        where T : class
    {
        if (GetObject(key) is not { } item)
            return null;
        (item.LocalPosition, item.LocalRotation, item.LocalScale) = (
            Vector3.Zero,
            Quaternion.Identity,
            Vector3.One
        );
        return item.Get<T>();
    }

    /// <summary>What belongs to no pool is destroyed.</summary>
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
