namespace Tolva2.Cloud;

static class CloudServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes = { [ServiceControllerIds.ProjectPreloader] = [typeof(DataSavingController)] },
    };
}
