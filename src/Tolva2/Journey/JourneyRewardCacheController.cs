namespace Tolva2.Journey;

/// <summary>Some numbers of countries bring a reward. Once earned it is kept until somebody has handed it out.</summary>
public sealed class JourneyRewardCacheController(JourneyController journey)
{
    public const string FirstCharactersChest = "chest_ftue";

    /// <summary>The countries after which the first character comes: those of its own goal, or else of the first one.</summary>
    public static int CountriesNeededForFirstCharacter =>
        Config.CountryCompletionGoals.GetClamped(
            Array.IndexOf(Config.CountryCompletionTaps, FirstCharactersChest)
        );

    static JourneyConfig Config => FeatureManager.Configuration.Journey.Config;

    /// <summary>The first goal that so many countries do not reach; the last one where they reach all.</summary>
    public static int GetNextRewardGoalIndex(int countryCount)
    {
        var goals = Config.CountryCompletionGoals;
        var next = Array.FindIndex(goals, goal => goal > countryCount);
        return next < 0 ? goals.Length - 1 : next;
    }

    /// <summary>What is earned and not handed out, as an identifier of the economy.</summary>
    public string? PendingRewardTapId =>
        journey.DataModel.PendingRewardIndex is >= 0 and var index
            ? Config.CountryCompletionTaps.GetClamped(index)
            : null;

    /// <summary>After each conquest: a goal is reached once. In the league only the whole world counts.</summary>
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
