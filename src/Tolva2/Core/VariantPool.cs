namespace Tolva2.Core;

/// <summary>The objects of one variant: those that wait, and those in use.</summary>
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

    public SceneObject Take()
    {
        var item = NextWaiting() ?? Make();
        _inUse.Add(item);
        item.IsActive = true;
        if (_waiting.Count == 0 && config.Increment > 0)
            Grow(Math.Min(config.Increment, config.GrowCap - _inUse.Count)).Forget();
        return item;
    }

    public void GiveBack(SceneObject? item)
    {
        if (!item.IsAlive() || !_inUse.Remove(item))
            Log.Error($"[{owner.GetType().Name}] {item?.Name ?? "Nothing"} is not in use");
        else if (_waiting.Count < config.PoolCap && _container.IsAlive())
            PutAway(item);
        else
            item.Destroy();
    }

    public void ReturnAll()
    {
        for (var i = _inUse.Count - 1; i >= 0; i--)
            if (_inUse[i].IsAlive())
                GiveBack(_inUse[i]);
        _inUse.Clear();
    }

    /// <summary>Passes over what others destroyed.</summary>
    SceneObject? NextWaiting()
    {
        while (_waiting.TryDequeue(out var item))
            if (item.IsAlive())
                return item;
        return null;
    }

    async Task Grow(int count)
    {
        for (; count > 0; count--)
        {
            Add();
            if (!await Wait.NextFrame.WhileAlive(owner))
                return;
        }
    }

    void Add() => PutAway(Make());

    SceneObject Make() => config.Template.Instantiate(_container);

    void PutAway(SceneObject item)
    {
        item.IsActive = false;
        item.SetParent(_container);
        owner.OnReturn(item);
        _waiting.Enqueue(item);
    }
}
