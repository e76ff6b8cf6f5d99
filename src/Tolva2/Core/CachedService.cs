using System.Runtime.CompilerServices;

namespace Tolva2.Core;

/// <summary>
/// Looks up a service once and remembers it. A component is looked up again after it was destroyed, and any other service when
/// the game has replaced or removed services.
/// </summary>
public sealed class CachedService<T>
    where T : class
{
    T? _service;

    /// <summary>The same service if it can be destroyed, otherwise null. It makes <see cref="Get"/> faster.</summary>
    EngineObject? _destroyableService;

    int _cacheVersion;

    public bool IsValid =>
        _destroyableService is null
            ? _service is not null && _cacheVersion == ServiceController.CachedServicesVersion
            : !_destroyableService.IsDestroyed;

    /// <summary>Returns the service. If there is none, logs an error and returns null.</summary>
    public T Get() =>
        _destroyableService is { IsDestroyed: false } alive
            ? Unsafe.As<T>(alive)
            : (IsValid ? _service : CacheService(ServiceController.Get<T>()))!;

    /// <summary>Returns the service, or null if there is none.</summary>
    public T? TryGet() => IsValid ? _service : CacheService(ServiceController.TryGet<T>());

    public void Invalidate() => CacheService(null);

    T? CacheService(T? service)
    {
        _cacheVersion = ServiceController.CachedServicesVersion;
        _destroyableService = service as EngineObject;
        return _service = service;
    }
}
