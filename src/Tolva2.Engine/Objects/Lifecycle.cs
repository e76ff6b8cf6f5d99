namespace Tolva2.Engine;

/// <summary>
/// Calls the hooks of components at the right time: OnCreated and OnEnabled as soon as a component becomes active, OnStart before
/// its first frame, OnDisabled and OnDestroyed at the end of the frame in which it was destroyed.
/// </summary>
static class Lifecycle
{
    static readonly Stack<List<Component>> SpareLists = new();
    static readonly List<SceneObject> HeldObjects = [];
    static readonly List<Component> Unstarted = [];
    static readonly List<EngineObject> DestroyedThisFrame = [];
    static int _holdCount;

    /// <summary>
    /// Keeps new objects inactive until <see cref="ReleaseActivation"/>, so that no hook runs while a tree is being built.
    /// </summary>
    public static void HoldActivation() => _holdCount++;

    public static void ReleaseActivation()
    {
        if (--_holdCount > 0)
            return;
        var waiting = HeldObjects.ToArray();
        HeldObjects.Clear();
        foreach (var thing in waiting)
            UpdateActiveState(thing);
    }

    /// <summary>Activates or deactivates the object and its descendants after a change of its own state or its parent.</summary>
    public static void UpdateActiveState(SceneObject thing)
    {
        if (thing.IsDestroyed)
            return;
        // A new element is in no scene until it is added to a parent.
        var active =
            thing.IsActive && (thing.Parent?.IsActiveInHierarchy ?? thing.Scene is not null);
        if (active == thing.IsActiveInHierarchy)
            return;
        if (active && _holdCount > 0)
        {
            HeldObjects.Add(thing);
            return;
        }

        SetActiveInHierarchy(thing, active);
        var components = BorrowComponentList();
        CollectComponents(thing, components);
        if (active)
            InitializeAndEnable(components);
        else
            foreach (var component in components)
                Disable(component);
        ReturnComponentList(components);
    }

    public static void UpdateActiveState(Component component)
    {
        if (
            component.IsActiveAndEnabled
            || (component.Object.IsActiveInHierarchy && !component.HasRunOnCreated)
        )
            InitializeAndEnable(component);
        else if (!component.Enabled)
            Disable(component);
    }

    /// <summary>Calls all pending OnStart hooks, including those of components that are created in the process.</summary>
    public static void CallStartHooks()
    {
        for (var i = 0; i < Unstarted.Count; i++)
        {
            var component = Unstarted[i];
            if (component.HasStarted || !component.IsRunning || component.IsDestroyed)
                continue;
            component.HasStarted = true;
            CallHook(component, Component.HookDelegates.Start, "OnStart");
        }
        Unstarted.Clear();
    }

    public static void Destroy(SceneObject thing)
    {
        if (thing.IsDestroyed)
            return;
        thing.RemoveFromSiblings();
        thing.MarkDestroyed();
        DestroyedThisFrame.Add(thing);
    }

    public static void Destroy(Component component)
    {
        if (component.IsDestroyed)
            return;
        component.MarkDestroyed();
        DestroyedThisFrame.Add(component);
    }

    public static void DestroyNow(SceneObject thing)
    {
        if (!thing.IsDestroyed)
            thing.RemoveFromSiblings();
        CleanUp(thing);
    }

    /// <summary>Calls the last hooks of everything that was destroyed in this frame, or is destroyed by these hooks.</summary>
    public static void CleanUpDestroyedObjects()
    {
        for (var i = 0; i < DestroyedThisFrame.Count; i++)
        {
            if (DestroyedThisFrame[i] is SceneObject thing)
                CleanUp(thing);
            else
                CleanUp((Component)DestroyedThisFrame[i]);
        }
        DestroyedThisFrame.Clear();
    }

    static void CleanUp(SceneObject thing)
    {
        // Mark the object again, because components and children may have been added since it was destroyed.
        thing.MarkDestroyed();
        var components = BorrowComponentList();
        CollectComponents(thing, components);
        SetActiveInHierarchy(thing, false);
        foreach (var component in components)
            Disable(component);
        foreach (var component in components)
            CallOnDestroyed(component);
        ReturnComponentList(components);
    }

    static void CleanUp(Component component)
    {
        Disable(component);
        CallOnDestroyed(component);
        component.Object.Components.Remove(component);
    }

    static void CallOnDestroyed(Component component)
    {
        if (!component.HasRunOnCreated)
            return;
        component.HasRunOnCreated = false;
        CallHook(component, Component.HookDelegates.Destroyed, "OnDestroyed");
    }

    static void InitializeAndEnable(List<Component> components)
    {
        foreach (var component in components)
            CallOnCreated(component);
        foreach (var component in components)
            Enable(component);
    }

    static void InitializeAndEnable(Component component)
    {
        CallOnCreated(component);
        Enable(component);
    }

    static void CallOnCreated(Component component)
    {
        if (
            component.HasRunOnCreated
            || component.IsDestroyed
            || !component.Object.IsActiveInHierarchy
        )
            return;
        component.HasRunOnCreated = true;
        CallHook(component, Component.HookDelegates.Created, "OnCreated");
    }

    static void Enable(Component component)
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
        CallHook(component, Component.HookDelegates.Enabled, "OnEnabled");
    }

    static void Disable(Component component)
    {
        if (!component.IsRunning)
            return;
        component.IsRunning = false;
        HookList.Updates.Remove(component);
        HookList.LateUpdates.Remove(component);
        HookList.Steps.Remove(component);
        if ((component.Hooks & HookKinds.Contacts) != 0)
            StopListening(component);
        CallHook(component, Component.HookDelegates.Disabled, "OnDisabled");
    }

    static void StopListening(Component component)
    {
        var listeners = component.Object.ContactListeners;
        // Most objects have a single listener, and an empty array takes no memory.
        component.Object.ContactListeners =
            listeners.Length == 1 ? [] : [.. listeners.Except([component])];
    }

    static void CallHook(Component component, Action<Component> hook, string hookName)
    {
        try
        {
            hook(component);
        }
        catch (Exception e)
        {
            Log.Error($"{hookName} failed in {component}", e);
        }
    }

    static void SetActiveInHierarchy(SceneObject thing, bool isActive)
    {
        thing.IsActiveInHierarchy = isActive;
        if (!isActive)
            thing.DeactivationCount++;
        foreach (var child in thing.ChildList)
            if (child.IsActive)
                SetActiveInHierarchy(child, isActive);
    }

    static void CollectComponents(SceneObject thing, List<Component> into)
    {
        into.AddRange(thing.Components);
        foreach (var child in thing.ChildList)
            CollectComponents(child, into);
    }

    static List<Component> BorrowComponentList() => SpareLists.TryPop(out var list) ? list : [];

    static void ReturnComponentList(List<Component> list)
    {
        list.Clear();
        SpareLists.Push(list);
    }

    internal static void Reset()
    {
        HeldObjects.Clear();
        Unstarted.Clear();
        DestroyedThisFrame.Clear();
        _holdCount = 0;
    }
}
