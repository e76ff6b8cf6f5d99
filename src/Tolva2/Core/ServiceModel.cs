namespace Tolva2.Core;

/// <summary>One entry of a controller: a service, or a provider that answers for another type.</summary>
sealed class ServiceModel(
    IService registered,
    bool isProvided,
    int order,
    bool isInitialized = false
)
{
    public int Order => order;

    public IService Registered => registered;

    public bool IsInitialized { get; private set; } = isInitialized;

    public IService? Service => isProvided ? ((IServiceProvider)registered).Get() : registered;

    public void TryInitialize()
    {
        if (IsInitialized)
            return;
        IsInitialized = true;
        try
        {
            registered.OnServiceInitialize();
            if (registered is IServiceProvider { IsLazy: false } provider)
                provider.Get()?.OnServiceInitialize();
        }
        catch (Exception e)
        {
            Log.Error($"{registered.GetType().Name} could not be initialised", e);
        }
    }
}
