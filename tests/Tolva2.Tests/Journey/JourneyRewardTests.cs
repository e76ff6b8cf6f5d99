using Tolva2.Journey;

namespace Tolva2.Tests.Journey;

public sealed class JourneyRewardTests : JourneyTest
{
    [Theory]
    [InlineData(1, JourneyDataModel.NoReward)]
    [InlineData(2, 0)]
    [InlineData(3, JourneyDataModel.NoReward)]
    [InlineData(4, 1)]
    [InlineData(5, JourneyDataModel.NoReward)] // there is no third goal
    public void The_journey_gives_a_reward_only_when_the_number_of_conquered_countries_reaches_a_goal(
        int countryCount,
        int rewardIndex
    )
    {
        Config.CountryCompletionGoals = [2, 4];
        ConquerCountries(countryCount - 1);
        Journey.Rewards.ClearCachedReward();

        ConquerCountries(1);

        Assert.Equal(rewardIndex, Data.PendingRewardIndex);
    }
}
