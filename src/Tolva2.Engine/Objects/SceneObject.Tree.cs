namespace Tolva2.Engine;

/// <summary>The tree: parents, children, order, and search in tree order.</summary>
public sealed partial class SceneObject
{
    readonly List<SceneObject> _children = [];

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => _children;

    public int ChildCount => _children.Count;

    /// <summary>The same children, for those who walk over all of them in each frame.</summary>
    internal List<SceneObject> ChildList => _children;

    public Scene? Scene
    {
        get => Parent is null ? field : Parent.Scene;
        internal set;
    }

    /// <summary>The place among the brothers and sisters; larger values than there are mean the last one.</summary>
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

    /// <summary>Grows with every change of the tree anywhere, for those who cache an order.</summary>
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
        Lifecycle.Refresh(this);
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

    /// <summary>The first component of this kind on the object itself. A destroyed object still has its last ones.</summary>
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

    /// <summary>The nearest component of this kind, from this object upwards.</summary>
    public T? GetInParents<T>(bool includeInactive = false)
        where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
            if ((includeInactive || at.IsActiveInHierarchy) && at.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>The first component of this kind, from this object downwards in tree order.</summary>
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

    /// <summary>Adds every component of this kind on this object and below it to the list, in tree order.</summary>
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
