namespace Tolva2.ArenaItems;

static class ArenaItemServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories =
        {
            [ServiceControllerIds.ProjectMain] = () =>
                [new SceneObject("Power-Ups").Add(new BonusManager())],
            [ServiceControllerIds.SceneGameplay] = () =>
                [
                    new SceneObject("Coin Effects").Add(
                        new CoinFxPool
                        {
                            Config = [new(CoinFX.Template) { InitialSize = 6, PoolCap = 20 }],
                        }
                    ),
                    new SceneObject("Coins").Add(new CoinFxManager()),
                    new SceneObject("Breaks").Add(new PowerUpAfterKillsController()),
                ],
        },
        ServiceTypes =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(PowerupController),
                typeof(PowerUpSaveStateController),
            ],
            [ServiceControllerIds.SceneMain] =
            [
                typeof(RevivePopupController),
                typeof(GameplayMilestonesController),
                typeof(MilestoneDebugger),
            ],
            [ServiceControllerIds.SceneGameplay] = [typeof(TowersController)],
        },
    };
}
