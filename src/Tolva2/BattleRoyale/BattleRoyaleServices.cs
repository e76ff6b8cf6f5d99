using Tolva2.Geometry;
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
                typeof(GameplayZonesManager),
                typeof(BattleRoyaleZoneManagerProvider),
                typeof(DefaultLevelSizeController),
                typeof(DebugLevelSizeController),
                typeof(LevelSizeProvider),
                typeof(DefaultBotsController),
                typeof(DebugBotsController),
                typeof(BotsProvider),
            ],
        },
    };
}
