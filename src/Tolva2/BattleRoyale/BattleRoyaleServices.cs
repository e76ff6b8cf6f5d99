using Tolva2.Match;

namespace Tolva2.BattleRoyale;

static class BattleRoyaleServices
{
    public static readonly RoomServices All = new()
    {
        Placed =
        {
            [ServiceControllerIds.SceneMain] = () => [new BattleRoyaleMainMenuController()],
        },
        Plain =
        {
            [ServiceControllerIds.SceneBattleRoyale] =
            [
                .. MatchServices.LandModeServices,
                typeof(BattleRoyaleZoneManagerProvider),
            ],
        },
    };
}
