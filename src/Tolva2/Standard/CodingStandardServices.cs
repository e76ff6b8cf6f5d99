namespace Tolva2.Standard;

/// <summary>A folder lists its own services; Boot puts all lists together.</summary>
static class CodingStandardServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes = { [ServiceControllerIds.SceneMain] = [typeof(SimpleManagerService)] },
    };
}
