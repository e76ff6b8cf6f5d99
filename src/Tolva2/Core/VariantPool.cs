namespace Tolva2.Core;

/// <summary>All objects of one kind in an <see cref="ObjectPool"/>, both unused and in use.</summary>
sealed class VariantPool(ObjectPool owner, VariantPoolConfig config)
{
    readonly SceneObject _container = new(config.Variant, owner.Object);
    readonly Queue<SceneObject> _waiting = new();
    readonly List<SceneObject> _inUse = [];

    public void Prewarm()
    {
        for (var i = 0; i < config.InitialSize; i++)
            Add();
    }

    public SceneObject GetObject()
    {
        var item = TryDequeueAliveObject() ?? MakeObject();
        _inUse.Add(item);
        item.IsActive = true;
        if (_waiting.Count == 0 && config.Increment > 0)
            AddObjectsInBackground(Math.Min(config.Increment, config.GrowCap - _inUse.Count))
                .Forget();
        return item;
    }

    public void ReturnObject(SceneObject? item)
    {
        if (!item.IsAlive() || !_inUse.Remove(item))
            Log.Error($"[{owner.GetType().Name}] {item?.Name ?? "Nothing"} is not in use");
        else if (_waiting.Count < config.PoolCap && _container.IsAlive())
            DeactivateAndEnqueue(item);
        else
            item.Destroy();
    }

    public void ReturnAll()
    {
        for (var i = _inUse.Count - 1; i >= 0; i--)
            if (_inUse[i].IsAlive())
                ReturnObject(_inUse[i]);
        _inUse.Clear();
    }

    /// <summary>Returns an unused object, or null if there is none. Skips objects that other code has destroyed.</summary>
    SceneObject? TryDequeueAliveObject()
    {
        while (_waiting.TryDequeue(out var item))
            if (item.IsAlive())
                return item;
        return null;
    }

    async Task AddObjectsInBackground(int count)
    {
        for (; count > 0; count--)
        {
            Add();
            if (!await Wait.NextFrame.CancelIfDestroyed(owner))
                return;
        }
    }

    void Add() => DeactivateAndEnqueue(MakeObject());

    SceneObject MakeObject() => config.Template.Instantiate(_container);

    void DeactivateAndEnqueue(SceneObject item)
    {
        item.IsActive = false;
        item.SetParent(_container);
        owner.OnReturn(item);
        _waiting.Enqueue(item);
    }
}
