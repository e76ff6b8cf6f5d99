namespace Tolva2.LevelEnd;

static class LevelEndServices
{
    public static readonly RoomServices All = new()
    {
        Placed = { [ServiceControllerIds.SceneMain] = () => [new LevelEndController()] },
    };
}
