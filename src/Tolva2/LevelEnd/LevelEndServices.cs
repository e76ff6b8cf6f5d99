namespace Tolva2.LevelEnd;

static class LevelEndServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories = { [ServiceControllerIds.SceneMain] = () => [new LevelEndController()] },
    };
}
