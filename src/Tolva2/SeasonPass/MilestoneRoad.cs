using System.Globalization;
using Tolva2.Characters;
using Tolva2.Chests;

namespace Tolva2.SeasonPass;

/// <summary>
/// The milestones of the season road, with their rewards. Players reach them by collecting shells, which they get for missions.
/// Milestone 0 is reached from the start. After the last one, further steps without end bring experience.
/// </summary>
public sealed class MilestoneRoad
{
    /// <summary>Limited by the save: claimed rewards are stored as the bits of a 64-bit number.</summary>
    const int MaxMilestones = 64;
    const string CardReward = "cards_";

    /// <summary>Reward in place of cards while character powers are disabled, as an ID in data/economy.json.</summary>
    const string CardReplacementTapId = "ge_04";

    readonly SeasonPassConfig _config;
    readonly string[][] _rewards;

    public MilestoneRoad(SeasonPassConfig config)
    {
        _config = config;
        _rewards = Json.Parse<string[][]>(config.MilestoneRewardsJson)!;
        if (_rewards.Length is > 0 and <= MaxMilestones)
            return;
        Log.Error($"A road cannot have {_rewards.Length} milestones");
        _rewards = Json.Parse<string[][]>(new SeasonPassConfig().MilestoneRewardsJson)!;
    }

    public int LastMilestone => _rewards.Length - 1;

    /// <summary>Returns how many shells the player must collect from the previous milestone to this one.</summary>
    public int ResourceGoalForMilestone(int milestone)
    {
        if (milestone < 1)
            return 0;
        if (milestone > LastMilestone)
            return _config.StarsResourcesRequired;
        if (milestone <= _config.MilestoneRequirements.Length)
            return _config.MilestoneRequirements[milestone - 1];
        var curve = MathF.Pow(milestone - 1, _config.MilestoneRequiredExponent);
        return RoundGoalToMultiple(
            (int)MathF.Round(_config.MilestoneRequiredIncrement * curve)
                + _config.MilestoneRequiredBase
        );
    }

    /// <summary>Returns one of the two rewards of a milestone. After the last milestone, there is only experience.</summary>
    /// <param name="premium">Whether to return the second reward of the milestone, which is the better one.</param>
    /// <param name="season">The season of the road. Only the very last reward depends on it.</param>
    public SeasonPassMilestoneReward GetReward(int milestone, bool premium, Season season)
    {
        if (milestone > LastMilestone)
            return new(new(Currency.XP, GetExperienceReward(milestone)));
        if (premium && milestone == LastMilestone)
            return GetMainReward(season);
        var id = _rewards[milestone].GetClamped(premium ? 1 : 0, "");
        if (!id.StartsWith(CardReward, StringComparison.Ordinal))
            return new(ChestsAdapter.ResolvePrize(id));
        return FeatureManager.Configuration.CharacterPowers.Config.IsEnabled
            ? new(default, ParseCardReward(id))
            : new(ChestsAdapter.ResolvePrize(CardReplacementTapId));
    }

    /// <summary>Returns the best reward of the season, which the player gets at the last milestone.</summary>
    public SeasonPassMilestoneReward GetMainReward(Season season) =>
        new(ChestsAdapter.ResolvePrize(_config.MainRewardPerSeason[season.Index - 1]));

    int GetExperienceReward(int milestone) =>
        (int)MathF.Round(_config.StarsToRewardMulti * ResourceGoalForMilestone(milestone));

    /// <summary>Rounds to the nearest multiple of the configured number. Halves are rounded down.</summary>
    int RoundGoalToMultiple(int goal)
    {
        var (round, rest) = (_config.MilestoneRound, goal % _config.MilestoneRound);
        return goal - rest + (2 * rest > round ? round : 0);
    }

    /// <summary>Parses a reward such as "cards_epic_30". Cards of an unknown rarity become common cards.</summary>
    static CardAmount ParseCardReward(string rewardId)
    {
        var parts = rewardId.Split('_');
        var isRarity = Enum.TryParse<CharacterRarityType>(parts[1], true, out var rarity);
        var isNumber = int.TryParse(parts[^1], CultureInfo.InvariantCulture, out var quantity);
        if (!isRarity || !isNumber)
            Log.Error($"There are no such cards: {rewardId}");
        return new(rarity, isNumber ? quantity : 1);
    }
}
