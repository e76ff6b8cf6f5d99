using Tolva2.Match;

namespace Tolva2.BattleRoyale;

static class BattleRoyaleServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories =
        {
            [ServiceControllerIds.SceneMain] = () => [new BattleRoyaleMainMenuController()],
        },
        ServiceTypes =
        {
            [ServiceControllerIds.SceneBattleRoyale] =
            [
                .. MatchServices.LandModeServices,
                typeof(BattleRoyaleZoneManagerProvider),
            ],
        },
    };
}
