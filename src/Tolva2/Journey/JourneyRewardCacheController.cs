namespace Tolva2.Journey;

/// <summary>Saves the reward for reaching a certain number of countries, until the player has received it.</summary>
public sealed class JourneyRewardCacheController(JourneyController journey)
{
    public const string FirstCharactersChest = "chest_ftue";

    /// <summary>
    /// How many countries the player needs for the chest with the first hero. If no goal has this chest, the player needs as many
    /// as for the first goal.
    /// </summary>
    public static int CountriesNeededForFirstCharacter =>
        Config.CountryCompletionGoals.GetClamped(
            Array.IndexOf(Config.CountryCompletionTaps, FirstCharactersChest)
        );

    static JourneyConfig Config => FeatureManager.Configuration.Journey.Config;

    /// <summary>Returns the index of the first goal that needs more countries, or of the last goal if none does.</summary>
    public static int GetNextRewardGoalIndex(int countryCount)
    {
        var goals = Config.CountryCompletionGoals;
        var next = Array.FindIndex(goals, goal => goal > countryCount);
        return next < 0 ? goals.Length - 1 : next;
    }

    /// <summary>The reward that is earned but not received yet, as an ID in data/economy.json, or null.</summary>
    public string? PendingRewardTapId =>
        journey.DataModel.PendingRewardIndex is >= 0 and var index
            ? Config.CountryCompletionTaps.GetClamped(index)
            : null;

    /// <summary>
    /// Called after each conquest. If it reaches a goal, saves the reward. In the world league, the only goal is to own all
    /// countries.
    /// </summary>
    public void TryCacheReward()
    {
        var data = journey.DataModel;
        var count = data.PlayerCountries.Count;
        var index = data.IsInWorldLeague
            ? Config.CountryCompletionGoals.Length - 1
            : GetNextRewardGoalIndex(count - 1);
        var goal = data.IsInWorldLeague
            ? journey.CountryCount
            : Config.CountryCompletionGoals[index];
        if (count == goal)
            data.PendingRewardIndex = index;
    }

    public void ClearCachedReward()
    {
        journey.DataModel.PendingRewardIndex = JourneyDataModel.NoReward;
        journey.DataModel.Save();
    }
}
