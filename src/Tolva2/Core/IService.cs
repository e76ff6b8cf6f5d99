namespace Tolva2.Core;

/// <summary>Something that lives longer than a screen and is found through <see cref="ServiceController"/>.</summary>
public interface IService
{
    /// <summary>Called once, when all services of the same controller are registered.</summary>
    void OnServiceInitialize() { }
}
