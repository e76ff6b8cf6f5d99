using System.Diagnostics.CodeAnalysis;

namespace Tolva2.Engine;

/// <summary>What can be destroyed: scene objects and their components.</summary>
public abstract class EngineObject
{
    CancellationTokenSource? _lifetime;

    /// <summary>True from the moment of destruction on; the hooks run at the end of the frame.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>Cancelled when this is destroyed; for calls that take a token. Waits have <see cref="Wait.WhileAlive"/>.</summary>
    public CancellationToken Lifetime
    {
        get
        {
            _lifetime ??= new();
            if (IsDestroyed)
                _lifetime.Cancel();
            return _lifetime.Token;
        }
    }

    /// <summary>The scene object itself, or the one that carries the component.</summary>
    internal abstract SceneObject Carrier { get; }

    /// <summary>Takes this out of the game at the end of the frame. Twice is harmless.</summary>
    public abstract void Destroy();

    /// <summary>Says that this is a copy, whose end is not that of its original.</summary>
    private protected void BeginOwnLife() => _lifetime = null;

    private protected void SetDestroyed()
    {
        IsDestroyed = true;
        if (_lifetime is { } lifetime)
            Safely.Run(lifetime.Cancel, $"Cancelling what belongs to {this}");
    }
}

public static class Liveness
{
    /// <summary>Whether there is something, and it was not destroyed. Serves objects, components and interfaces.</summary>
    public static bool IsAlive<T>([NotNullWhen(true)] this T? thing)
        where T : class =>
        thing is EngineObject engineObject ? !engineObject.IsDestroyed : thing is not null;

    /// <summary>The thing itself, or null once it was destroyed, for use with ?. and ??.</summary>
    public static T? OrNull<T>(this T? thing)
        where T : class => thing.IsAlive() ? thing : null;
}
