namespace Tolva2.Missions;

static class MissionServices
{
    public static readonly RoomServices All = new()
    {
        Placed = { [ServiceControllerIds.SceneMain] = () => [new MissionProgressController()] },
        Plain =
        {
            [ServiceControllerIds.ProjectPreloader] = [typeof(StatisticsController)],
            [ServiceControllerIds.ProjectMain] = [typeof(PassiveDailyCheck)],
        },
    };
}
