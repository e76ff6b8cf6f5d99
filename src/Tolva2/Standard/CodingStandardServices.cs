namespace Tolva2.Standard;

/// <summary>Example of how a folder lists its services. The Boot folder combines all these lists.</summary>
static class CodingStandardServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes = { [ServiceControllerIds.SceneMain] = [typeof(SimpleManagerService)] },
    };
}
