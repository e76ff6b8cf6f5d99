namespace Tolva2.Engine;

/// <summary>
/// Base class for the behaviour of scene objects. Override the hooks that you need, such as <see cref="OnUpdate"/>. Hooks that
/// are not overridden cost no time.
/// </summary>
public abstract class Component : EngineObject
{
    internal HookKinds Hooks;
    internal int UpdateSlot = HookList.NoSlot;
    internal int LateUpdateSlot = HookList.NoSlot;
    internal int PhysicsStepSlot = HookList.NoSlot;

    /// <summary>The scene object that has this component. Null inside the constructor, except in an <see cref="Element"/>.</summary>
    public SceneObject Object { get; internal set; } = null!;

    /// <summary>Whether the component gets updates and physics steps while its object is active.</summary>
    public bool Enabled
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (Object is not null)
                Lifecycle.UpdateActiveState(this);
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

    /// <summary>Called once, when the object becomes active for the first time. Its other components may not be ready.</summary>
    protected virtual void OnCreated() { }

    /// <summary>Called whenever the component becomes active: it is enabled, and so is its object.</summary>
    protected virtual void OnEnabled() { }

    /// <summary>
    /// Called once, before the first update or physics step. Code that created the object has set it up by then.
    /// </summary>
    protected virtual void OnStart() { }

    protected virtual void OnUpdate() { }

    protected virtual void OnLateUpdate() { }

    protected virtual void OnPhysicsStep() { }

    /// <summary>Called when a collider of this object begins to touch another one. Any objects can be destroyed here.</summary>
    protected virtual void OnContactBegan(Collider own, Collider other) { }

    /// <summary>Called in each further physics step while the two colliders touch.</summary>
    protected virtual void OnContactStayed(Collider own, Collider other) { }

    /// <summary>Called when the colliders stop touching, also because the other one was disabled or destroyed.</summary>
    protected virtual void OnContactEnded(Collider own, Collider other) { }

    /// <summary>Called whenever the component stops being active: it or its object was disabled or destroyed.</summary>
    protected virtual void OnDisabled() { }

    /// <summary>Called once after the component was destroyed, but only if <see cref="OnCreated"/> was called before.</summary>
    protected virtual void OnDestroyed() { }

    public T? Get<T>()
        where T : class => Object.Get<T>();

    /// <summary>Starts a coroutine. It stops for good when the component's object is deactivated or destroyed.</summary>
    public Coroutine StartRoutine(IEnumerator<Wait> steps) => Coroutines.Start(steps, this);

    public override void Destroy() => Lifecycle.Destroy(this);

    internal override SceneObject OwnerObject => Object;

    internal void MarkDestroyed() => SetDestroyed();

    internal delegate void ContactHook(Component listener, Collider own, Collider other);

    /// <summary>The hooks as delegates, so that other classes of the engine can call these protected methods.</summary>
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
