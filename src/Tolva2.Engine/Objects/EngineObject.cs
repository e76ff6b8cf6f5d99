using System.Diagnostics.CodeAnalysis;

namespace Tolva2.Engine;

/// <summary>Base class for everything that can be destroyed: scene objects and their components.</summary>
public abstract class EngineObject
{
    /// <summary>Whether the object was destroyed. Its last hooks, such as OnDestroyed, run at the end of the frame.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>The scene object itself or, for a component, the scene object that has the component.</summary>
    internal abstract SceneObject OwnerObject { get; }

    /// <summary>Removes the object or component from the game at the end of the frame. Further calls have no effect.</summary>
    public abstract void Destroy();

    private protected void SetDestroyed() => IsDestroyed = true;
}

public static class EngineObjectExtensions
{
    /// <summary>Returns false if the object is null or destroyed. Also works on variables of an interface type.</summary>
    public static bool IsAlive<T>([NotNullWhen(true)] this T? thing)
        where T : class =>
        thing is EngineObject engineObject ? !engineObject.IsDestroyed : thing is not null;

    /// <summary>Returns the object, or null if it was destroyed, for use with ?. and ??.</summary>
    public static T? AliveOrNull<T>(this T? thing)
        where T : class => thing.IsAlive() ? thing : null;
}
