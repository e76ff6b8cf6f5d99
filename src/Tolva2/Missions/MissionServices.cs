namespace Tolva2.Missions;

static class MissionServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories =
        {
            [ServiceControllerIds.SceneMain] = () => [new MissionProgressController()],
        },
        ServiceTypes =
        {
            [ServiceControllerIds.ProjectPreloader] = [typeof(StatisticsController)],
            [ServiceControllerIds.ProjectMain] = [typeof(PassiveDailyCheck)],
        },
    };
}
