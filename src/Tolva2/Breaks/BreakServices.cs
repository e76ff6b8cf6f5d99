namespace Tolva2.Breaks;

static class BreakServices
{
    public static readonly RoomServices All = new()
    {
        Plain =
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
