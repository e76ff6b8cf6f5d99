namespace Tolva2.Ladder;

static class RewardLadderServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes = { [ServiceControllerIds.SceneMain] = [typeof(EndlessRewardsController)] },
    };
}
