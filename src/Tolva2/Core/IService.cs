namespace Tolva2.Core;

/// <summary>An object that other classes get from <see cref="ServiceController"/> by its type.</summary>
public interface IService
{
    /// <summary>Called once, when all services of the same controller are registered.</summary>
    void OnServiceInitialize() { }
}
