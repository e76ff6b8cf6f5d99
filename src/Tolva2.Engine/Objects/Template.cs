namespace Tolva2.Engine;

/// <summary>
/// A recipe for an object tree. While it is followed no hook runs; then the whole tree is created and enabled inside
/// the call, and started before its first frame.
/// </summary>
public sealed class Template(Func<SceneObject> build)
{
    public SceneObject Instantiate(SceneObject? parent = null)
    {
        Lifecycle.HoldActivation();
        try
        {
            var made = build();
            if (parent is not null)
                made.SetParent(parent, keepWorldPlacement: false);
            return made;
        }
        finally
        {
            Lifecycle.Release();
        }
    }

    /// <summary>Instantiates and answers the component that the template is for.</summary>
    public T Instantiate<T>(SceneObject? parent = null)
        where T : class =>
        Instantiate(parent).GetInChildren<T>(includeInactive: true)
        ?? throw new InvalidOperationException($"The template has no {typeof(T).Name}");
}
