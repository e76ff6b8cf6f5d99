namespace Tolva2.Events;

static class EventServices
{
    public static readonly RoomServices All = new()
    {
        Placed =
        {
            [ServiceControllerIds.SceneMain] = () =>
                [new KillToWinController(), new CollectToWinController()],
            [ServiceControllerIds.SceneGameplay] = () =>
                [new SceneObject("Bonus Round").Add(new BonusGameController())],
        },
    };
}
