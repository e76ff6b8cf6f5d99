using Tolva2.Chests;
using Tolva2.Sdk;

namespace Tolva2.XPRoad;

/// <summary>A step of the experience road. A player with enough experience reaches it, and can claim its reward.</summary>
/// <param name="XpRequired">Experience from the previous step to this one.</param>
/// <param name="TotalXpRequired">Experience from the start of the road to this step.</param>
/// <param name="RewardId">The reward as an ID in data/economy.json, or empty if there is none.</param>
public sealed record XPRoadStepModel(
    int Index,
    XPRoadRankModel Rank,
    int XpRequired,
    int TotalXpRequired,
    string RewardId
)
{
    /// <summary>Number of the step within its rank, from 1 to 3. The badge has as many stars.</summary>
    public int StarLevel => Index % XPRoadModel.StepsPerRank + 1;

    public string Title => $"{Rank.Title} {StringUtils.IntToRoman(StarLevel)}";

    public bool IsCompleted
    {
        get => TolvaStorage.GetInt(CompletedStorageKey) == 1;
        internal set => TolvaStorage.SetInt(CompletedStorageKey, value ? 1 : 0);
    }

    public CurrencyAmount Reward => RewardId == "" ? default : ChestsAdapter.ResolvePrize(RewardId);

    string CompletedStorageKey => $"XPRoadStepData_{Index}.IsCompleted";
}

/// <summary>The steps of the experience road. Each rank has three, and each step takes more experience than the last.</summary>
public sealed class XPRoadModel
{
    public const int StepsPerRank = 3;

    const float FirstStepTopFraction = 0.99f;
    const float LastStepTopFraction = 0.01f;

    readonly XPRoadConfig _config;

    public XPRoadModel(XPRoadConfig config)
    {
        _config = config;
        string[] rewards = [config.Rankup01Tap, config.Rankup02Tap, config.Rankup03Tap];
        var total = 0;
        var steps = new XPRoadStepModel[Ranks.Count * StepsPerRank];
        for (var i = 0; i < steps.Length; i++)
        {
            var required = i == 0 ? 0 : GetXpRequiredForStep(i);
            var reward = i == 0 ? "" : rewards[i % rewards.Length];
            steps[i] = new(i, Ranks[i / StepsPerRank], required, total += required, reward);
        }
        Steps = steps;
    }

    public IReadOnlyList<XPRoadRankModel> Ranks { get; } =
        DataFiles.Load<XPRoadRankModel[]>("ranks.json");

    public IReadOnlyList<XPRoadStepModel> Steps { get; }

    public XPRoadStepModel LastStep => Steps[^1];

    /// <summary>Returns the experience with which the progress bar of the last step is full.</summary>
    public int GetMaxTotalXpRequired() =>
        LastStep.TotalXpRequired + GetXpRequiredForStep(Steps.Count);

    public int GetXpRequiredForStep(int index) =>
        10
        * Maths.Round(
            (int)(_config.XPRequirementBase * MathF.Pow(_config.XPRequirementMultiplier, index))
                / 10f
        );

    /// <summary>Returns the step that a player with this much experience has reached.</summary>
    public XPRoadStepModel GetStepAt(int xp) => Steps.Last(step => step.TotalXpRequired <= xp);

    public XPRoadRankModel? GetRankModel(string id) =>
        Ranks.FirstOrDefault(rank => rank.RankId == id);

    /// <summary>Returns the experience at which the next step begins or, for the last step, its progress bar is full.</summary>
    public int GetStepEndXp(XPRoadStepModel step) =>
        step == LastStep ? GetMaxTotalXpRequired() : Steps[step.Index + 1].TotalXpRequired;

    /// <summary>Returns the progress from the reached step to the next one, from 0 to 1.</summary>
    public float GetCurrentStepProgress(int xp)
    {
        var step = GetStepAt(xp);
        return Math.Clamp(
            (xp - step.TotalXpRequired) / (float)(GetStepEndXp(step) - step.TotalXpRequired),
            0,
            1
        );
    }

    /// <summary>Returns the progress on the whole road, from 0 to 1. Each step counts for the same part of it.</summary>
    public float GetTotalProgress(int xp) =>
        (GetStepAt(xp).Index + GetCurrentStepProgress(xp)) / Steps.Count;

    /// <summary>Returns the fraction of players who are said to have come this far, such as 0.1 for the top 10 percent.</summary>
    public float TopPlayersPercentage(int stepIndex)
    {
        var share =
            FirstStepTopFraction
            - (FirstStepTopFraction - LastStepTopFraction) * stepIndex / LastStep.Index;
        return Maths.Round(Math.Clamp(share, LastStepTopFraction, FirstStepTopFraction) * 100)
            / 100f;
    }

    /// <summary>Returns a text such as "Reached by 10% of players".</summary>
    public string GetTopPlayersPercentText(int stepIndex)
    {
        LocalizationParametersController.SetParameter(
            "XP_ROAD_TOP_PLAYERS",
            $"{Maths.Round(TopPlayersPercentage(stepIndex) * 100)}"
        );
        return LocalizationManager.GetTranslation("XPRoadTopPlayers");
    }
}
