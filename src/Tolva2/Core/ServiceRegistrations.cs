namespace Tolva2.Core;

/// <summary>
/// The services that one folder of the game brings along, by the controller that holds them, in the order in which they
/// start.
/// </summary>
public sealed class ServiceRegistrations
{
    /// <summary>Those that are put together with their scene. They start before the plain ones.</summary>
    public Dictionary<ServiceControllerIds, Func<object[]>> ServiceFactories { get; } = [];

    /// <summary>Those that every controller of this name makes by itself.</summary>
    public Dictionary<ServiceControllerIds, Type[]> ServiceTypes { get; } = [];
}
