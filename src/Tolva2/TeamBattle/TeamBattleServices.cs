namespace Tolva2.TeamBattle;

static class TeamBattleServices
{
    public static readonly RoomServices All = new()
    {
        Placed = { [ServiceControllerIds.SceneMain] = () => [new TeamBattleController()] },
        Plain = { [ServiceControllerIds.SceneTeamBattle] = [typeof(TeamBattleZonesManager)] },
    };
}
