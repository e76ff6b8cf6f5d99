namespace Tolva2.Core;

/// <summary>
/// Base class for the objects that hold the services of one scene or of the whole game. Services start in the order of their
/// registration: first <see cref="SceneServices"/>, then those of <see cref="ServiceTypes"/>.
/// </summary>
public abstract class AbstractChildServiceController : Component
{
    const string NotInitialized = "Service controller is not initialized yet.";

    readonly Dictionary<Type, ServiceModel> _services = [];
    int _nextOrder;
    bool _isSelfInitialized;
    bool _areServicesInitialized;

    /// <summary>The controllers of all loaded scenes, in the order in which they were created.</summary>
    public static List<AbstractChildServiceController> All { get; } = [];

    public required ServiceControllerIds Id { get; init; }

    /// <summary>Whether the controller starts when it is created, instead of together with those of other scenes.</summary>
    public bool AutoInitialize { get; init; }

    /// <summary>Services that were created together with the scene, because they need its objects.</summary>
    public IReadOnlyList<object> SceneServices { get; init; } = [];

    /// <summary>Types of the services that the controller creates when it starts.</summary>
    public IReadOnlyList<Type> ServiceTypes { get; init; } = [];

    public abstract ServiceLayers Layer { get; }

    /// <summary>Registers the controller and its services, without initialising them. A second call does nothing.</summary>
    public void InitializeSelf()
    {
        if (_isSelfInitialized)
            return;
        _isSelfInitialized = true;
        if (!ServiceController.TryRegister(this))
        {
            Object.Destroy();
            return;
        }
        foreach (var service in SceneServices)
            Register(service);
        foreach (var type in ServiceTypes)
            Safely.Run(
                () => Register(Activator.CreateInstance(type)!),
                $"The making of {type.Name}"
            );
    }

    /// <summary>Initialises all services that are not initialised yet, and then the controller itself.</summary>
    public void InitializeChildren()
    {
        if (IsDestroyed)
            return;
        foreach (var entry in _services.Values.OrderBy(entry => entry.Order).ToArray())
            entry.TryInitialize();
        _areServicesInitialized = true;
        OnInitialize();
    }

    public void Register(object service)
    {
        switch (service)
        {
            case IServiceProvider provider:
                RegisterProvider(provider);
                break;
            case IService plain:
                RegisterInternal(plain);
                break;
            default:
                Log.Error(
                    $"[{GetType().Name}] {service} does not implement {nameof(IService)} or {nameof(IServiceProvider)} in {Name}"
                );
                break;
        }
    }

    public void Unregister(IService service)
    {
        if (!_isSelfInitialized)
            throw new InvalidOperationException(NotInitialized);
        _services.Remove(
            service is IServiceProvider provider ? provider.BindingType : service.GetType()
        );
        ServiceController.InvalidateCachedServices();
        (service as IDisposable)?.Dispose();
    }

    public T? GetService<T>()
        where T : class =>
        _services.TryGetValue(typeof(T), out var entry) ? entry.Service as T : null;

    public void GetServices<T>(List<T> results)
        where T : class
    {
        foreach (var (type, entry) in _services)
            if (type.IsAssignableTo(typeof(T)) && entry.Service is T service)
                results.Add(service);
    }

    protected virtual void OnInitialize() { }

    protected virtual void RegisterInternal(IService service)
    {
        var entry = MakeServiceEntry(service, resolvesThroughProvider: false);
        if (!_services.TryAdd(service.GetType(), entry))
            Log.Error(
                $"[{GetType().Name}] Service {service} was already registered, and cannot be registered again"
            );
        else if (_areServicesInitialized)
            entry.TryInitialize();
    }

    protected override void OnCreated()
    {
        if (AutoInitialize)
        {
            InitializeSelf();
            InitializeChildren();
        }
        All.Add(this);
    }

    protected override void OnDestroyed()
    {
        foreach (var entry in _services.Values.ToArray())
            Safely.Run(
                () => RemoveAndDispose(entry.ServiceOrProvider),
                $"The end of {entry.ServiceOrProvider.GetType().Name}"
            );
        All.Remove(this);
        ServiceController.Unregister(this);
    }

    void RegisterProvider(IServiceProvider provider)
    {
        var provided = MakeServiceEntry(provider, resolvesThroughProvider: true);
        var itself = MakeServiceEntry(
            provider,
            resolvesThroughProvider: false,
            isInitialized: true
        );
        // The operator | always tries both, so that the provider is found by its own type even if its service already exists.
        if (
            !_services.TryAdd(provider.BindingType, provided)
            | !_services.TryAdd(provider.GetType(), itself)
        )
            Log.Error(
                $"[{GetType().Name}] ServiceProvider {provider} was already registered, and cannot be registered again"
            );
        else if (_areServicesInitialized)
            provided.TryInitialize();
    }

    ServiceModel MakeServiceEntry(
        IService serviceOrProvider,
        bool resolvesThroughProvider,
        bool isInitialized = false
    ) =>
        _isSelfInitialized
            ? new(serviceOrProvider, resolvesThroughProvider, _nextOrder++, isInitialized)
            : throw new InvalidOperationException(NotInitialized);

    void RemoveAndDispose(IService service)
    {
        _services.Remove(service.GetType());
        (service as IDisposable)?.Dispose();
    }
}

/// <summary>Holds services that remain when scenes are unloaded.</summary>
public sealed class ProjectServiceController : AbstractChildServiceController
{
    public override ServiceLayers Layer => ServiceLayers.Project;

    protected override void OnInitialize() => Scenes.MakePersistent(Object);

    protected override void RegisterInternal(IService service)
    {
        if (service is Component component && component.Object.Parent != Object)
        {
            if (component.Object.Parent is null)
                component.Object.SetParent(Object);
            else
                Log.Error(
                    $"[{GetType().Name}] Service {service} is registered as project service, but could not be parented underneath the project service controller."
                );
        }
        base.RegisterInternal(service);
    }
}

/// <summary>Holds the services of one scene, which are removed together with the scene.</summary>
public sealed class SceneServiceController : AbstractChildServiceController
{
    public override ServiceLayers Layer => ServiceLayers.Scene;
}
