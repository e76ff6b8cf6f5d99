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
    EngineObject? _mortal;

    int _edition;

    public bool IsValid =>
        _mortal is null
            ? _service is not null && _edition == ServiceController.Edition
            : !_mortal.IsDestroyed;

    /// <summary>Like <see cref="ServiceController.Get"/>.</summary>
    public T Get() =>
        _mortal is { IsDestroyed: false } alive
            ? Unsafe.As<T>(alive)
            : (IsValid ? _service : Keep(ServiceController.Get<T>()))!;

    /// <summary>The service, or null without a word.</summary>
    public T? TryGet() => IsValid ? _service : Keep(ServiceController.TryGet<T>());

    public void Invalidate() => Keep(null);

    T? Keep(T? service)
    {
        _edition = ServiceController.Edition;
        _mortal = service as EngineObject;
        return _service = service;
    }
}
