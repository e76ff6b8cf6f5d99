namespace Tolva2.Core;

/// <summary>A service that provides another one. Each call can return a different object, such as one for each mode.</summary>
public interface IServiceProvider : IService
{
    /// <summary>Type by which other classes find the service that <see cref="Get"/> returns.</summary>
    Type BindingType { get; }

    /// <summary>Whether the provider initialises its service by itself. If false, the service controller does it.</summary>
    bool IsLazy { get; }

    IService? Get();
}

public abstract class AbstractServiceProvider : IServiceProvider
{
    public abstract Type BindingType { get; }

    public virtual bool IsLazy => true;

    public abstract IService? Get();

    public virtual void OnServiceInitialize() { }
}
