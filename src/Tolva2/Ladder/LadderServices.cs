namespace Tolva2.Ladder;

static class LadderServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes = { [ServiceControllerIds.SceneMain] = [typeof(EndlessRewardsController)] },
    };
}
