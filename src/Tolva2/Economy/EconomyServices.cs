namespace Tolva2.Economy;

static class EconomyServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes = { [ServiceControllerIds.ProjectMain] = [typeof(EconomyController)] },
    };
}
