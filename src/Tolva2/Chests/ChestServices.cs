namespace Tolva2.Chests;

static class ChestServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes =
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
