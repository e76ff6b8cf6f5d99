using System.Runtime.CompilerServices;

namespace Tolva2.Core;

/// <summary>
/// Looks a service up once and keeps the answer: one that can be destroyed until it is, any other until somebody else may
/// answer.
/// </summary>
public sealed class CachedService<T>
    where T : class
{
    T? _service;

    /// <summary>The service again, where it can be destroyed: so each question is a plain look at a field.</summary>
    EngineObject? _destroyableService;

    int _cacheVersion;

    public bool IsValid =>
        _destroyableService is null
            ? _service is not null && _cacheVersion == ServiceController.CachedServicesVersion
            : !_destroyableService.IsDestroyed;

    /// <summary>Like <see cref="ServiceController.Get"/>.</summary>
    public T Get() =>
        _destroyableService is { IsDestroyed: false } alive
            ? Unsafe.As<T>(alive)
            : (IsValid ? _service : CacheService(ServiceController.Get<T>()))!;

    /// <summary>The service, or null without a word.</summary>
    public T? TryGet() => IsValid ? _service : CacheService(ServiceController.TryGet<T>());

    public void Invalidate() => CacheService(null);

    T? CacheService(T? service)
    {
        _cacheVersion = ServiceController.CachedServicesVersion;
        _destroyableService = service as EngineObject;
        return _service = service;
    }
}
