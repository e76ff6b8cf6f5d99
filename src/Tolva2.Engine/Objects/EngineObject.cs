using System.Diagnostics.CodeAnalysis;

namespace Tolva2.Engine;

/// <summary>What can be destroyed: scene objects and their components.</summary>
public abstract class EngineObject
{
    /// <summary>True from the moment of destruction on; the hooks run at the end of the frame.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>The scene object itself, or the one that carries the component.</summary>
    internal abstract SceneObject OwnerObject { get; }

    /// <summary>Takes this out of the game at the end of the frame. Twice is harmless.</summary>
    public abstract void Destroy();

    private protected void SetDestroyed() => IsDestroyed = true;
}

public static class EngineObjectExtensions
{
    /// <summary>Whether there is something, and it was not destroyed. Serves objects, components and interfaces.</summary>
    public static bool IsAlive<T>([NotNullWhen(true)] this T? thing)
        where T : class =>
        thing is EngineObject engineObject ? !engineObject.IsDestroyed : thing is not null;

    /// <summary>The thing itself, or null once it was destroyed, for use with ?. and ??.</summary>
    public static T? AliveOrNull<T>(this T? thing)
        where T : class => thing.IsAlive() ? thing : null;
}
