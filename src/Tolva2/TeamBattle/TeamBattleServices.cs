namespace Tolva2.TeamBattle;

static class TeamBattleServices
{
    public static readonly RoomServices All = new()
    {
        Plain =
        {
            [ServiceControllerIds.SceneMain] = [typeof(TeamBattleController)],
            [ServiceControllerIds.SceneTeamBattle] = [typeof(TeamBattleZonesManager)],
        },
    };
}
