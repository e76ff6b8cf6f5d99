namespace Tolva2.Ladder;

static class LadderServices
{
    public static readonly RoomServices All = new()
    {
        Plain = { [ServiceControllerIds.SceneMain] = [typeof(EndlessRewardsController)] },
    };
}
