using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// A piece of behaviour on a scene object. Override the hooks that matter; one that is not overridden costs nothing.
/// </summary>
public abstract class Component : EngineObject
{
    internal HookKinds Hooks;
    internal int UpdateSlot = HookList.None;
    internal int LateUpdateSlot = HookList.None;
    internal int PhysicsStepSlot = HookList.None;

    /// <summary>The object that carries this component; there is none inside the constructor.</summary>
    public SceneObject Object { get; internal set; } = null!;

    /// <summary>Own switch: a disabled component gets no start, update or step.</summary>
    public bool Enabled
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (Object is not null)
                Lifecycle.Refresh(this);
        }
    } = true;

    public bool IsActiveAndEnabled =>
        Enabled && !IsDestroyed && Object is { IsActiveInHierarchy: true };

    public string Name => Object.Name;

    public Vector3 Position
    {
        get => Object.Position;
        set => Object.Position = value;
    }

    public Vector3 LocalPosition
    {
        get => Object.LocalPosition;
        set => Object.LocalPosition = value;
    }

    internal bool HasRunOnCreated { get; set; }
    internal bool IsRunning { get; set; }
    internal bool HasStarted { get; set; }

    /// <summary>Once, when the object is active for the first time; other components may not have started.</summary>
    protected virtual void OnCreated() { }

    /// <summary>Each time the component begins to take part.</summary>
    protected virtual void OnEnabled() { }

    /// <summary>Once, just before the first update or physics step; fields set after creation are there.</summary>
    protected virtual void OnStart() { }

    protected virtual void OnUpdate() { }

    protected virtual void OnLateUpdate() { }

    protected virtual void OnPhysicsStep() { }

    /// <summary>A collider beside this component met another. Handlers may destroy, create and rebuild anything.</summary>
    protected virtual void OnContactBegan(Collider own, Collider other) { }

    /// <summary>Once a physics step, while the contact lasts.</summary>
    protected virtual void OnContactStayed(Collider own, Collider other) { }

    /// <summary>Also when the other one was switched off or destroyed; its data can still be read.</summary>
    protected virtual void OnContactEnded(Collider own, Collider other) { }

    /// <summary>Each time the component ceases to take part.</summary>
    protected virtual void OnDisabled() { }

    /// <summary>Once, at the end; only where the component was created before.</summary>
    protected virtual void OnDestroyed() { }

    public T? Get<T>()
        where T : class => Object.Get<T>();

    /// <summary>Runs steps that wait in between; they end for good with the activity of this component's object.</summary>
    public Coroutine StartRoutine(IEnumerator<Wait> steps) => Coroutines.Start(steps, this);

    public override void Destroy() => Lifecycle.Destroy(this);

    internal override SceneObject OwnerObject => Object;

    internal void MarkDestroyed() => SetDestroyed();

    internal delegate void ContactHook(Component listener, Collider own, Collider other);

    /// <summary>The hooks as calls, for those who run the frame.</summary>
    internal static class HookDelegates
    {
        public static readonly Action<Component> Created = static c => c.OnCreated();
        public static readonly Action<Component> Enabled = static c => c.OnEnabled();
        public static readonly Action<Component> Start = static c => c.OnStart();
        public static readonly Action<Component> Update = static c => c.OnUpdate();
        public static readonly Action<Component> LateUpdate = static c => c.OnLateUpdate();
        public static readonly Action<Component> PhysicsStep = static c => c.OnPhysicsStep();
        public static readonly Action<Component> Disabled = static c => c.OnDisabled();
        public static readonly Action<Component> Destroyed = static c => c.OnDestroyed();
        public static readonly ContactHook ContactBegan = static (c, own, other) =>
            c.OnContactBegan(own, other);
        public static readonly ContactHook ContactStayed = static (c, own, other) =>
            c.OnContactStayed(own, other);
        public static readonly ContactHook ContactEnded = static (c, own, other) =>
            c.OnContactEnded(own, other);
    }

    public override string ToString() =>
        Object is null ? GetType().Name : $"{GetType().Name} of {Object}";
}
