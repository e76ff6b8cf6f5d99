namespace Tolva2.Engine;

/// <summary>The object's place in the tree of scene objects, and the search for components in that tree.</summary>
public sealed partial class SceneObject
{
    readonly List<SceneObject> _children = [];

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => _children;

    public int ChildCount => _children.Count;

    /// <summary>The same as <see cref="Children"/>, but a foreach loop over this list allocates no memory.</summary>
    internal List<SceneObject> ChildList => _children;

    public Scene? Scene
    {
        get => Parent is null ? field : Parent.Scene;
        internal set;
    }

    /// <summary>Index among the children of the parent. Setting too large a number moves the object to the end.</summary>
    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Siblings is not { } siblings || !siblings.Remove(this))
                return;
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            TreeVersion++;
        }
    }

    /// <summary>Increases when any object moves to another place in the tree, so that cached orders can be checked.</summary>
    public static int TreeVersion { get; private set; }

    List<SceneObject>? Siblings => Parent?._children ?? Scene?.RootList;

    public void SetParent(SceneObject? parent, bool keepWorldPlacement = true)
    {
        if (parent == Parent && (parent is not null || Scene is not null))
            return;
        if (parent is not null && (parent == this || parent.IsDescendantOf(this)))
            throw new InvalidOperationException($"{parent} is below {this}");

        var (position, rotation, scale) = keepWorldPlacement
            ? (Position, Rotation, WorldScale)
            : default;
        RemoveFromSiblings();
        Parent = parent;
        if (parent is null)
            Scenes.AddToActiveScene(this);
        else
            parent._children.Add(this);
        MarkMoved();
        if (keepWorldPlacement)
            PlaceInWorld(position, rotation, scale);
        Lifecycle.UpdateActiveState(this);
    }

    public bool IsDescendantOf(SceneObject ancestor)
    {
        for (var above = Parent; above is not null; above = above.Parent)
            if (above == ancestor)
                return true;
        return false;
    }

    internal void RemoveFromSiblings()
    {
        Siblings?.Remove(this);
        TreeVersion++;
    }

    /// <summary>Returns the first component of type T on this object, or null. Works on destroyed objects too.</summary>
    public T? Get<T>()
        where T : class
    {
        foreach (var component in Components)
            if (component is T found && (!component.IsDestroyed || IsDestroyed))
                return found;
        return null;
    }

    public T GetOrAdd<T>()
        where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Returns the nearest component of type T on this object or its ancestors, or null if there is none.</summary>
    public T? GetInParents<T>(bool includeInactive = false)
        where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
            if ((includeInactive || at.IsActiveInHierarchy) && at.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Returns the first component of type T on this object or its descendants, or null if there is none.</summary>
    public T? GetInChildren<T>(bool includeInactive = false)
        where T : class
    {
        if (!includeInactive && !IsActiveInHierarchy)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in _children)
            if (child.GetInChildren<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    /// <summary>Adds all components of type T on this object and its descendants to the list.</summary>
    public void GetAll<T>(List<T> results, bool includeInactive = false)
        where T : class
    {
        if (!includeInactive && !IsActiveInHierarchy)
            return;
        foreach (var component in Components)
            if (component is T found && !component.IsDestroyed)
                results.Add(found);
        foreach (var child in _children)
            child.GetAll(results, includeInactive);
    }

    public List<T> GetAll<T>(bool includeInactive = false)
        where T : class
    {
        var all = new List<T>();
        GetAll(all, includeInactive);
        return all;
    }
}
