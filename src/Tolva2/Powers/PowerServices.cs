namespace Tolva2.Powers;

static class PowerServices
{
    public static readonly RoomServices All = new()
    {
        Placed =
        {
            [ServiceControllerIds.SceneGameplay] = () =>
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
                ],
        },
        Plain =
        {
            [ServiceControllerIds.ProjectMain] = [typeof(PowersConfiguration), typeof(MatchPowers)],
        },
    };
}
