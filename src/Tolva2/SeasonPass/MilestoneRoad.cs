using System.Globalization;
using Tolva2.Characters;
using Tolva2.Chests;

namespace Tolva2.SeasonPass;

/// <summary>
/// What the road asks for and what it brings, as it is configured. Milestone 0 is reached from the start; those after the
/// last one never end, and bring experience.
/// </summary>
public sealed class MilestoneRoad
{
    /// <summary>What was taken is stored as the bits of one number.</summary>
    const int MaxMilestones = 64;
    const string CardReward = "cards_";

    /// <summary>Instead of cards, as long as there are no characters.</summary>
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

    /// <summary>How much it takes from the milestone before.</summary>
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

    /// <param name="premium">The other one of its two rewards.</param>
    /// <param name="season">Has a main reward of its own.</param>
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

    /// <summary>The best of the season, at the end of its road.</summary>
    public SeasonPassMilestoneReward GetMainReward(Season season) =>
        new(ChestsAdapter.ResolvePrize(_config.MainRewardPerSeason[season.Index - 1]));

    int GetExperienceReward(int milestone) =>
        (int)MathF.Round(_config.StarsToRewardMulti * ResourceGoalForMilestone(milestone));

    /// <summary>To the nearest multiple; a half goes down.</summary>
    int RoundGoalToMultiple(int goal)
    {
        var (round, rest) = (_config.MilestoneRound, goal % _config.MilestoneRound);
        return goal - rest + (2 * rest > round ? round : 0);
    }

    /// <summary>Such as "cards_epic_30". Those of no known rarity are common ones.</summary>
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
