namespace Tolva2.Engine;

/// <summary>
/// A prefab: makes trees of scene objects with the given method. The hooks of their components run only once the whole tree
/// exists, but before <see cref="Instantiate(SceneObject)"/> returns.
/// </summary>
public sealed class Template(Func<SceneObject> build)
{
    public SceneObject Instantiate(SceneObject? parent = null)
    {
        Lifecycle.HoldActivation();
        try
        {
            var made = build();
            made.SetParent(parent, keepWorldPlacement: false);
            return made;
        }
        finally
        {
            Lifecycle.ReleaseActivation();
        }
    }

    /// <summary>Makes an object and returns its first component of type T. Throws an exception if there is none.</summary>
    public T Instantiate<T>(SceneObject? parent = null)
        where T : class =>
        Instantiate(parent).GetInChildren<T>(includeInactive: true)
        ?? throw new InvalidOperationException($"The template has no {typeof(T).Name}");
}
