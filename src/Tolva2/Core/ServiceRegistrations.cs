namespace Tolva2.Core;

/// <summary>Lists the services that a folder of the code adds to each service controller. They start in this order.</summary>
public sealed class ServiceRegistrations
{
    /// <summary>Functions that make services together with their scene. These start before <see cref="ServiceTypes"/>.</summary>
    public Dictionary<ServiceControllerIds, Func<object[]>> ServiceFactories { get; } = [];

    /// <summary>Classes of services that the service controller creates by itself.</summary>
    public Dictionary<ServiceControllerIds, Type[]> ServiceTypes { get; } = [];
}
