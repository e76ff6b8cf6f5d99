namespace Tolva2.Cloud;

static class CloudServices
{
    public static readonly RoomServices All = new()
    {
        Plain = { [ServiceControllerIds.ProjectPreloader] = [typeof(DataSavingController)] },
    };
}
