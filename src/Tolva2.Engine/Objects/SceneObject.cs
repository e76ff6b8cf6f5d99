namespace Tolva2.Engine;

/// <summary>
/// An object in the game. It has a name, a position, a place in a tree of objects, and components that define its behaviour.
/// </summary>
public sealed partial class SceneObject : EngineObject
{
    internal readonly List<Component> Components = [];

    /// <summary>The object's <c>Element</c> component, or null if it has none. Stored because it is read very often.</summary>
    internal Element? Element { get; private set; }

    /// <summary>
    /// Active components with contact hooks. Changes create a new array, so they do not disturb a running loop.
    /// </summary>
    internal Component[] ContactListeners = [];

    public SceneObject(string name = "Object", SceneObject? parent = null)
    {
        Name = name;
        if (parent is null)
            Scenes.AddToActiveScene(this);
        else
            SetParent(parent, keepWorldPlacement: false);
        Lifecycle.UpdateActiveState(this);
    }

    /// <summary>Creates the object of an element. It is inactive until it gets a parent or becomes a root object.</summary>
    internal SceneObject(Element element, string name)
    {
        Name = name;
        Add(element);
    }

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>Number from 0 to 31. Layers decide which colliders can touch, and what searches and cameras include.</summary>
    public int Layer
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Physics.ClearCachedColliders();
        }
    }

    /// <summary>Whether the object itself is switched on. To be active in the game, all its ancestors must be, too.</summary>
    public bool IsActive
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Lifecycle.UpdateActiveState(this);
        }
    } = true;

    /// <summary>Whether the object and all its ancestors are switched on.</summary>
    public bool IsActiveInHierarchy { get; internal set; }

    public void SetLayerRecursively(int layer)
    {
        Layer = layer;
        foreach (var child in _children)
            child.SetLayerRecursively(layer);
    }

    /// <summary>Adds a component. Its properties can be set before, so that <c>OnCreated</c> can already use them.</summary>
    public T Add<T>(T component)
        where T : Component
    {
        if (component.Object is not null)
            throw new InvalidOperationException($"{component} is already in use");
        component.Object = this;
        component.Hooks = HookTable.GetHooks(component.GetType());
        Components.Add(component);
        Element ??= component as Element;
        Lifecycle.UpdateActiveState(component);
        return component;
    }

    public T Add<T>()
        where T : Component, new() => Add(new T());

    public override void Destroy() => Lifecycle.Destroy(this);

    /// <summary>Destroys the object and its descendants immediately, instead of at the end of the frame.</summary>
    public void DestroyNow() => Lifecycle.DestroyNow(this);

    public void DestroyChildren()
    {
        for (var i = _children.Count - 1; i >= 0; i--)
            _children[i].Destroy();
    }

    /// <summary>How often the object was deactivated. A coroutine ends if this number has changed since its start.</summary>
    internal int DeactivationCount { get; set; }

    internal override SceneObject OwnerObject => this;

    internal void MarkDestroyed()
    {
        SetDestroyed();
        foreach (var component in Components)
            component.MarkDestroyed();
        foreach (var child in _children)
            child.MarkDestroyed();
    }

    public override string ToString() => Parent is null ? Name : $"{Parent}/{Name}";
}
