namespace Tolva2.Core;

/// <summary>Stands in for the service of another type and chooses it anew at each question.</summary>
public interface IServiceProvider : IService
{
    /// <summary>The type under which the provided service is found.</summary>
    Type BindingType { get; }

    /// <summary>When true, the provider itself initialises what it provides.</summary>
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
