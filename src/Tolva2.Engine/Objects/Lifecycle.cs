namespace Tolva2.Engine;

/// <summary>
/// Decides when the hooks of a component run: created and enabled inside the call that makes it active, start before
/// its first frame, disabled and destroyed at the end of the frame in which it was destroyed.
/// </summary>
static class Lifecycle
{
    static readonly Stack<List<Component>> SpareLists = new();
    static readonly List<SceneObject> HeldBack = [];
    static readonly List<Component> Unstarted = [];
    static readonly List<EngineObject> Doomed = [];
    static int _holds;

    /// <summary>While it stands, objects are put together without any hook being called.</summary>
    public static void Hold() => _holds++;

    public static void Release()
    {
        if (--_holds > 0)
            return;
        var waiting = HeldBack.ToArray();
        HeldBack.Clear();
        foreach (var thing in waiting)
            Refresh(thing);
    }

    /// <summary>Brings the object and all below it in line with its switches and its parents.</summary>
    public static void Refresh(SceneObject thing)
    {
        if (thing.IsDestroyed)
            return;
        var active = thing.IsActive && (thing.Parent is null || thing.Parent.IsActiveInHierarchy);
        if (active == thing.IsActiveInHierarchy)
            return;
        if (active && _holds > 0)
        {
            HeldBack.Add(thing);
            return;
        }

        Spread(thing, active);
        var components = Borrow();
        Collect(thing, components);
        if (active)
            WakeUp(components);
        else
            foreach (var component in components)
                Stop(component);
        Return(components);
    }

    public static void Refresh(Component component)
    {
        if (
            component.IsActiveAndEnabled
            || (component.Object.IsActiveInHierarchy && !component.WasCreated)
        )
            WakeUp(component);
        else if (!component.Enabled)
            Stop(component);
    }

    /// <summary>Calls the pending start hooks, also those of what a start hook brings along.</summary>
    public static void RunStarts()
    {
        for (var i = 0; i < Unstarted.Count; i++)
        {
            var component = Unstarted[i];
            if (component.HasStarted || !component.IsRunning || component.IsDestroyed)
                continue;
            component.HasStarted = true;
            Call(component, Component.Calls.Start, "OnStart");
        }
        Unstarted.Clear();
    }

    public static void Destroy(SceneObject thing)
    {
        if (thing.IsDestroyed)
            return;
        thing.LeaveSiblings();
        thing.MarkDestroyed();
        Doomed.Add(thing);
    }

    public static void Destroy(Component component)
    {
        if (component.IsDestroyed)
            return;
        component.MarkDestroyed();
        Doomed.Add(component);
    }

    public static void DestroyNow(SceneObject thing)
    {
        if (!thing.IsDestroyed)
            thing.LeaveSiblings();
        TakeDown(thing);
    }

    /// <summary>Takes down what was destroyed in this frame, and what is destroyed meanwhile.</summary>
    public static void TakeDownDoomed()
    {
        for (var i = 0; i < Doomed.Count; i++)
        {
            if (Doomed[i] is SceneObject thing)
                TakeDown(thing);
            else
                TakeDown((Component)Doomed[i]);
        }
        Doomed.Clear();
    }

    static void TakeDown(SceneObject thing)
    {
        // Since it was destroyed, others may have put something on it or below it.
        thing.MarkDestroyed();
        var components = Borrow();
        Collect(thing, components);
        Spread(thing, false);
        foreach (var component in components)
            Stop(component);
        foreach (var component in components)
            SayGoodbye(component);
        Return(components);
    }

    static void TakeDown(Component component)
    {
        Stop(component);
        SayGoodbye(component);
        component.Object.Components.Remove(component);
    }

    static void SayGoodbye(Component component)
    {
        if (!component.WasCreated)
            return;
        component.WasCreated = false;
        Call(component, Component.Calls.Destroyed, "OnDestroyed");
    }

    static void WakeUp(List<Component> components)
    {
        foreach (var component in components)
            Create(component);
        foreach (var component in components)
            Run(component);
    }

    static void WakeUp(Component component)
    {
        Create(component);
        Run(component);
    }

    static void Create(Component component)
    {
        if (component.WasCreated || component.IsDestroyed || !component.Object.IsActiveInHierarchy)
            return;
        component.WasCreated = true;
        Call(component, Component.Calls.Created, "OnCreated");
    }

    static void Run(Component component)
    {
        if (component.IsRunning || !component.IsActiveAndEnabled)
            return;
        component.IsRunning = true;
        if (!component.HasStarted)
            Unstarted.Add(component);
        var hooks = component.Hooks;
        if ((hooks & HookKinds.Update) != 0)
            HookList.Updates.Add(component);
        if ((hooks & HookKinds.LateUpdate) != 0)
            HookList.LateUpdates.Add(component);
        if ((hooks & HookKinds.PhysicsStep) != 0)
            HookList.Steps.Add(component);
        if ((hooks & HookKinds.Contacts) != 0)
            component.Object.ContactListeners = [.. component.Object.ContactListeners, component];
        Call(component, Component.Calls.Enabled, "OnEnabled");
    }

    static void Stop(Component component)
    {
        if (!component.IsRunning)
            return;
        component.IsRunning = false;
        HookList.Updates.Remove(component);
        HookList.LateUpdates.Remove(component);
        HookList.Steps.Remove(component);
        if ((component.Hooks & HookKinds.Contacts) != 0)
            StopListening(component);
        Call(component, Component.Calls.Disabled, "OnDisabled");
    }

    static void StopListening(Component component) =>
        component.Object.ContactListeners = Array.FindAll(
            component.Object.ContactListeners,
            listener => listener != component
        );

    static void Call(Component component, Action<Component> hook, string name)
    {
        try
        {
            hook(component);
        }
        catch (Exception e)
        {
            Log.Error($"{name} failed in {component}", e);
        }
    }

    static void Spread(SceneObject thing, bool active)
    {
        thing.IsActiveInHierarchy = active;
        if (!active)
            thing.Deactivations++;
        foreach (var child in thing.ChildList)
            if (child.IsActive)
                Spread(child, active);
    }

    static void Collect(SceneObject thing, List<Component> into)
    {
        into.AddRange(thing.Components);
        foreach (var child in thing.ChildList)
            Collect(child, into);
    }

    static List<Component> Borrow() => SpareLists.TryPop(out var list) ? list : [];

    static void Return(List<Component> list)
    {
        list.Clear();
        SpareLists.Push(list);
    }

    internal static void Reset()
    {
        HeldBack.Clear();
        Unstarted.Clear();
        Doomed.Clear();
        _holds = 0;
    }
}
