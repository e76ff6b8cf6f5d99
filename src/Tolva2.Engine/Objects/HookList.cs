namespace Tolva2.Engine;

/// <summary>
/// The active components that override a certain hook, such as OnUpdate, in the order in which they were enabled.
/// </summary>
sealed class HookList(
    Action<Component> hook,
    string hookName,
    Func<Component, int> getSlot,
    Action<Component, int> setSlot
)
{
    public const int NoSlot = -1;

    Component?[] _items = new Component?[256];
    int _count;
    int _holes;

    public static readonly HookList Updates = new(
        Component.HookDelegates.Update,
        "OnUpdate",
        c => c.UpdateSlot,
        (c, slot) => c.UpdateSlot = slot
    );

    public static readonly HookList LateUpdates = new(
        Component.HookDelegates.LateUpdate,
        "OnLateUpdate",
        c => c.LateUpdateSlot,
        (c, slot) => c.LateUpdateSlot = slot
    );

    public static readonly HookList Steps = new(
        Component.HookDelegates.PhysicsStep,
        "OnPhysicsStep",
        c => c.PhysicsStepSlot,
        (c, slot) => c.PhysicsStepSlot = slot
    );

    public void Add(Component component)
    {
        if (getSlot(component) != NoSlot)
            return;
        if (_count == _items.Length)
            Array.Resize(ref _items, _count * 2);
        setSlot(component, _count);
        _items[_count++] = component;
    }

    public void Remove(Component component)
    {
        var slot = getSlot(component);
        if (slot == NoSlot)
            return;
        _items[slot] = null;
        _holes++;
        setSlot(component, NoSlot);
    }

    /// <summary>Calls the hook of all components in the list. Those added meanwhile are called from the next time on.</summary>
    public void RunHooks()
    {
        RemoveEmptySlots();
        var end = _count;
        for (var i = 0; i < end; i++)
        {
            var component = _items[i];
            if (component is null || !component.HasStarted || component.IsDestroyed)
                continue;
            try
            {
                hook(component);
            }
            catch (Exception e)
            {
                Log.Error($"{hookName} failed in {component}", e);
            }
        }
    }

    public void Clear()
    {
        // The components may live on. Without a slot, they cannot remove another component from the list later.
        for (var i = 0; i < _count; i++)
            if (_items[i] is { } component)
                setSlot(component, NoSlot);
        Array.Clear(_items);
        _count = _holes = 0;
    }

    void RemoveEmptySlots()
    {
        if (_holes == 0)
            return;
        var kept = 0;
        for (var i = 0; i < _count; i++)
        {
            if (_items[i] is not { } component)
                continue;
            _items[kept] = component;
            setSlot(component, kept++);
        }
        Array.Clear(_items, kept, _count - kept);
        _count = kept;
        _holes = 0;
    }
}
