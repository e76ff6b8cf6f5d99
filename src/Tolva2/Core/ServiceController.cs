namespace Tolva2.Core;

/// <summary>Finds services by their exact type, over all controllers in the order in which they were registered.</summary>
public static class ServiceController
{
    static readonly List<AbstractChildServiceController> Controllers = [];

    /// <summary>Grows whenever what was answered so far may no longer hold.</summary>
    internal static int CachedServicesVersion { get; private set; }

    /// <summary>A service that has to be there. Where it is not, that is logged, and there is null at run time.</summary>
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

    /// <summary>The service, or null without a word.</summary>
    public static T? TryGet<T>()
        where T : class
    {
        foreach (var controller in Controllers)
            if (controller.GetService<T>() is { } service)
                return service;
        return null;
    }

    /// <summary>Every service of this type, its descendants included.</summary>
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

    /// <summary>Registers a service at run time with the first controller of the layer.</summary>
    public static void Register(IService service, ServiceLayers layer) =>
        GetFirstController(layer).Register(service);

    public static void Unregister(IService service, ServiceLayers layer) =>
        GetFirstController(layer).Unregister(service);

    /// <summary>Another service answers from now on; whoever keeps the old one looks again.</summary>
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
