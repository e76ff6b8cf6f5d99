namespace Tolva2.Powers;

static class PowerServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories =
        {
            [ServiceControllerIds.SceneGameplay] = MakeMatchServices,
            [ServiceControllerIds.SceneBattleRoyale] = MakeMatchServices,
        },
        ServiceTypes =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(PowersConfiguration),
                typeof(PowerOwnersRegistry),
            ],
            [ServiceControllerIds.SceneMain] = [typeof(CharactersDebugger)],
        },
    };

    /// <summary>Makes the pools for gauges and health bars, and the manager that spawns orbs.</summary>
    static object[] MakeMatchServices() =>
        [
            new SceneObject("Above Characters").Add(
                new ObjectPoolManager
                {
                    Config =
                    [
                        new(PowerUIProgressView.Template)
                        {
                            Variant = PowerUIProgressView.PoolKey,
                            PoolCap = int.MaxValue,
                        },
                        new(CharacterHealthbarView.Template)
                        {
                            Variant = CharacterHealthbarView.PoolKey,
                            PoolCap = int.MaxValue,
                        },
                    ],
                }
            ),
            new SceneObject("Power Orbs").Add(new SpawnablePowersManager()),
        ];
}
