using Tolva2.Chests;
using Tolva2.Journey;

namespace Tolva2.JourneyUi;

/// <summary>Finds the goals of the journey, which reward the player for owning a certain number of countries.</summary>
public static class JourneyRewardGoalFinder
{
    static JourneyConfig Config => FeatureManager.Configuration.Journey.Config;

    /// <summary>Returns the next goal for a player with this many countries. The world league's goal is all countries.</summary>
    public static JourneyCountryTargetModel GetCountryTargetFor(int countryCount)
    {
        var journey = ServiceController.Get<JourneyController>();
        return journey.DataModel.IsInWorldLeague
            ? new(journey.CountryCount, GetReward(Config.CountryCompletionTaps.Length - 1), 0)
            : GetCountryTargetAt(JourneyRewardCacheController.GetNextRewardGoalIndex(countryCount));
    }

    /// <summary>Returns <see cref="JourneyCountryTargetModel.None"/> if there is no goal with this index.</summary>
    public static JourneyCountryTargetModel GetCountryTargetAt(int index) =>
        index >= 0 && index < Config.CountryCompletionGoals.Length
            ? new(Config.CountryCompletionGoals[index], GetReward(index), index)
            : JourneyCountryTargetModel.None;

    static CurrencyAmount GetReward(int index) =>
        ChestsAdapter.ResolvePrize(Config.CountryCompletionTaps[index]);
}
