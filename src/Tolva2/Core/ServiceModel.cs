namespace Tolva2.Core;

/// <summary>An entry in a service controller: a service, or a provider that returns the service.</summary>
sealed class ServiceModel(
    IService serviceOrProvider,
    bool resolvesThroughProvider,
    int order,
    bool isInitialized = false
)
{
    public int Order => order;

    public IService ServiceOrProvider => serviceOrProvider;

    public bool IsInitialized { get; private set; } = isInitialized;

    public IService? Service =>
        resolvesThroughProvider ? ((IServiceProvider)serviceOrProvider).Get() : serviceOrProvider;

    public void TryInitialize()
    {
        if (IsInitialized)
            return;
        IsInitialized = true;
        try
        {
            serviceOrProvider.OnServiceInitialize();
            if (serviceOrProvider is IServiceProvider { IsLazy: false } provider)
                provider.Get()?.OnServiceInitialize();
        }
        catch (Exception e)
        {
            Log.Error($"{serviceOrProvider.GetType().Name} could not be initialised", e);
        }
    }
}
