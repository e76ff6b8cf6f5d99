namespace Tolva2.TeamBattle;

static class TeamBattleServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories =
        {
            [ServiceControllerIds.SceneMain] = () => [new TeamBattleController()],
        },
        ServiceTypes =
        {
            [ServiceControllerIds.SceneTeamBattle] = [typeof(TeamBattleZonesManager)],
        },
    };
}
