using Tolva2.Journey;

namespace Tolva2.Tests.Journey;

/// <summary>What so many countries bring.</summary>
public sealed class GoalTests : CampaignTest
{
    [Theory]
    [InlineData(1, JourneyDataModel.NoReward)]
    [InlineData(2, 0)]
    [InlineData(3, JourneyDataModel.NoReward)]
    [InlineData(4, 1)]
    [InlineData(5, JourneyDataModel.NoReward)] // there is no goal left
    public void A_goal_brings_its_reward_once(int country, int reward)
    {
        Config.CountryCompletionGoals = [2, 4];
        Conquer(country - 1);
        Journey.Rewards.ClearCachedReward();

        Conquer(1);

        Assert.Equal(reward, Data.PendingRewardIndex);
    }
}
