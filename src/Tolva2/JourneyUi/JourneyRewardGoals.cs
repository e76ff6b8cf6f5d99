using Tolva2.Chests;
using Tolva2.Journey;

namespace Tolva2.JourneyUi;

/// <summary>What the player works towards: so many countries for a reward.</summary>
public static class JourneyRewardGoals
{
    static JourneyConfig Config => FeatureManager.Configuration.Journey.Config;

    /// <summary>The next goal for whoever owns so many countries. In the league, it is the whole world again.</summary>
    public static JourneyCountryTargetModel GetCountryTargetFor(int countryCount)
    {
        var journey = ServiceController.Get<JourneyController>();
        return journey.DataModel.IsInWorldLeague
            ? new(journey.CountryCount, GetReward(Config.CountryCompletionTaps.Length - 1), 0)
            : GetCountryTargetAt(JourneyRewardCacheController.GetNextRewardGoalIndex(countryCount));
    }

    /// <summary>No goal where there is none of this index.</summary>
    public static JourneyCountryTargetModel GetCountryTargetAt(int index) =>
        index >= 0 && index < Config.CountryCompletionGoals.Length
            ? new(Config.CountryCompletionGoals[index], GetReward(index), index)
            : JourneyCountryTargetModel.None;

    static CurrencyAmount GetReward(int index) =>
        ChestsAdapter.ResolvePrize(Config.CountryCompletionTaps[index]);
}
