namespace Tolva2.Events;

static class EventServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories =
        {
            [ServiceControllerIds.SceneMain] = () =>
                [new KillToWinController(), new CollectToWinController()],
            [ServiceControllerIds.SceneGameplay] = () =>
                [new SceneObject("Bonus Round").Add(new BonusGameController())],
        },
    };
}
