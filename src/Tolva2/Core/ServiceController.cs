namespace Tolva2.Core;

/// <summary>Finds services by their exact type. If there are several, the controller that was registered first is used.</summary>
public static class ServiceController
{
    static readonly List<AbstractChildServiceController> Controllers = [];

    /// <summary>Increases when services were replaced or removed. Cached services are then looked up again.</summary>
    internal static int CachedServicesVersion { get; private set; }

    /// <summary>Returns a service that must exist. If there is none, logs an error and returns null.</summary>
    public static T Get<T>()
        where T : class
    {
        if (TryGet<T>() is { } service)
            return service;
        if (!App.IsQuitting)
            Log.Error(
                $"[{nameof(ServiceController)}] Service of type {typeof(T).FullName} not found."
            );
        return null!;
    }

    /// <summary>Returns the service, or null if there is none.</summary>
    public static T? TryGet<T>()
        where T : class
    {
        foreach (var controller in Controllers)
            if (controller.GetService<T>() is { } service)
                return service;
        return null;
    }

    /// <summary>Returns all services of this type, including those of derived classes.</summary>
    public static List<T> GetAll<T>()
        where T : class
    {
        var all = new List<T>();
        foreach (var controller in Controllers)
            controller.GetServices(all);
        return all;
    }

    public static bool IsRegistered<T>()
        where T : class => TryGet<T>() is not null;

    public static bool IsRegistered(ServiceControllerIds id) => Controllers.Exists(c => c.Id == id);

    /// <summary>Adds a service while the game runs. It belongs to the first controller of the layer.</summary>
    public static void Register(IService service, ServiceLayers layer) =>
        GetFirstController(layer).Register(service);

    public static void Unregister(IService service, ServiceLayers layer) =>
        GetFirstController(layer).Unregister(service);

    /// <summary>Must be called when a service is replaced. Each <see cref="CachedService{T}"/> then looks it up again.</summary>
    public static void InvalidateCachedServices() => CachedServicesVersion++;

    public static string GetStatusDebugString() =>
        $"Service Controllers: {string.Concat(Controllers.Select(c => c.IsAlive() ? $"{c.Id}, " : "null, "))}"
        + $"\r\nScenes: {string.Concat(Scenes.LoadedScenes.Select(scene => $"{scene.Name}, "))}";

    internal static bool TryRegister(AbstractChildServiceController controller)
    {
        if (IsRegistered(controller.Id))
            return false;
        Controllers.Add(controller);
        return true;
    }

    internal static void Unregister(AbstractChildServiceController controller)
    {
        Controllers.Remove(controller);
        InvalidateCachedServices();
    }

    static AbstractChildServiceController GetFirstController(ServiceLayers layer) =>
        Controllers.Find(c => c.Layer == layer)
        ?? throw new InvalidOperationException(
            $"There is no service controller in the layer {layer}"
        );
}
