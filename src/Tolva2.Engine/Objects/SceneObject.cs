namespace Tolva2.Engine;

/// <summary>A thing in the game: a name, a place in the tree and in the world, and the components that make it act.</summary>
public sealed partial class SceneObject : EngineObject
{
    internal readonly List<Component> Components = [];

    /// <summary>The rectangle on the interface, if this is a part of it; it is asked for at every step through the tree.</summary>
    internal Element? Element { get; private set; }

    /// <summary>Replaced with every change, so that it can be walked while handlers change it.</summary>
    internal Component[] ContactListeners = [];

    public SceneObject(string name = "Object", SceneObject? parent = null)
    {
        Name = name;
        if (parent is null)
            Scenes.AddToActiveScene(this);
        else
            SetParent(parent, keepWorldPlacement: false);
        Lifecycle.Refresh(this);
    }

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>From 0 to 31; contacts, queries and cameras choose by it.</summary>
    public int Layer
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Physics.Forget();
        }
    }

    /// <summary>The object's own switch. What counts in the game is <see cref="IsActiveInHierarchy"/>.</summary>
    public bool IsActive
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Lifecycle.Refresh(this);
        }
    } = true;

    /// <summary>Whether this object and all above it are switched on.</summary>
    public bool IsActiveInHierarchy { get; internal set; }

    public void SetLayerRecursively(int layer)
    {
        Layer = layer;
        foreach (var child in _children)
            child.SetLayerRecursively(layer);
    }

    /// <summary>Adds a component whose fields may have been set already.</summary>
    public T Add<T>(T component)
        where T : Component
    {
        if (component.Object is not null)
            throw new InvalidOperationException($"{component} is already in use");
        component.Object = this;
        component.Hooks = HookTable.GetHooks(component.GetType());
        Components.Add(component);
        Element ??= component as Element;
        Lifecycle.Refresh(component);
        return component;
    }

    public T Add<T>()
        where T : Component, new() => Add(new T());

    public override void Destroy() => Lifecycle.Destroy(this);

    /// <summary>Takes the object and all below it down inside the call.</summary>
    public void DestroyNow() => Lifecycle.DestroyNow(this);

    public void DestroyChildren()
    {
        for (var i = _children.Count - 1; i >= 0; i--)
            _children[i].Destroy();
    }

    /// <summary>Grows with each deactivation, so that a routine knows that its time is over.</summary>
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
