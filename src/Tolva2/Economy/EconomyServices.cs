namespace Tolva2.Economy;

static class EconomyServices
{
    public static readonly RoomServices All = new()
    {
        Plain = { [ServiceControllerIds.ProjectMain] = [typeof(EconomyController)] },
    };
}
