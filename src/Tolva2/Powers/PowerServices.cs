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
                typeof(MatchPowersRegistry),
            ],
            [ServiceControllerIds.SceneMain] = [typeof(CharactersDebugger)],
        },
    };

    /// <summary>What characters with powers need around them, in every mode that lets these act.</summary>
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
