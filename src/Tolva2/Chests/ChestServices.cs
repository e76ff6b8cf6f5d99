namespace Tolva2.Chests;

static class ChestServices
{
    public static readonly RoomServices All = new()
    {
        Plain =
        {
            [ServiceControllerIds.SceneMain] =
            [
                typeof(PowersChestController),
                typeof(ChestsController),
                typeof(ChestroomController),
            ],
        },
    };
}
