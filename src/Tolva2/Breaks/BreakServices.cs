namespace Tolva2.Breaks;

static class BreakServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(ZandorHalvexWrapper),
                typeof(BannerController),
            ],
            [ServiceControllerIds.SceneMain] = [typeof(BreaktimeTimerController)],
        },
    };
}
