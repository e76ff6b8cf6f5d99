using Tolva2.Chests;
using Tolva2.Sdk;

namespace Tolva2.XPRoad;

/// <summary>A step of the road, reached at a balance of experience. Whether it was claimed is stored.</summary>
/// <param name="XpRequired">From the step before it.</param>
/// <param name="TotalXpRequired">From the beginning.</param>
/// <param name="RewardId">What it brings; nothing where it is empty.</param>
public sealed record XPRoadStepModel(
    int Index,
    XPRoadRankModel Rank,
    int XpRequired,
    int TotalXpRequired,
    string RewardId
)
{
    /// <summary>From 1 to the number of steps that a rank has.</summary>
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

/// <summary>The road: every rank has some steps, and each asks for more than the one before it.</summary>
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

    /// <summary>With so much, the last step is full.</summary>
    public int GetMaxTotalXpRequired() =>
        LastStep.TotalXpRequired + GetXpRequiredForStep(Steps.Count);

    public int GetXpRequiredForStep(int index) =>
        10
        * Maths.Round(
            (int)(_config.XPRequirementBase * MathF.Pow(_config.XPRequirementMultiplier, index))
                / 10f
        );

    /// <summary>The last step that so much experience reaches.</summary>
    public XPRoadStepModel GetStepAt(int xp) => Steps.Last(step => step.TotalXpRequired <= xp);

    public XPRoadRankModel? GetRankModel(string id) =>
        Ranks.FirstOrDefault(rank => rank.RankId == id);

    /// <summary>Where the next step begins, or where the last one is full.</summary>
    public int GetStepEndXp(XPRoadStepModel step) =>
        step == LastStep ? GetMaxTotalXpRequired() : Steps[step.Index + 1].TotalXpRequired;

    /// <summary>How far the way to the next step is done.</summary>
    public float GetCurrentStepProgress(int xp)
    {
        var step = GetStepAt(xp);
        return Math.Clamp(
            (xp - step.TotalXpRequired) / (float)(GetStepEndXp(step) - step.TotalXpRequired),
            0,
            1
        );
    }

    /// <summary>How much of the whole road is done; each step has an equal part of it.</summary>
    public float GetTotalProgress(int xp) =>
        (GetStepAt(xp).Index + GetCurrentStepProgress(xp)) / Steps.Count;

    /// <summary>Whoever stands here belongs to this share of all players.</summary>
    public float TopPlayersPercentage(int stepIndex)
    {
        var share =
            FirstStepTopFraction
            - (FirstStepTopFraction - LastStepTopFraction) * stepIndex / LastStep.Index;
        return Maths.Round(Math.Clamp(share, LastStepTopFraction, FirstStepTopFraction) * 100)
            / 100f;
    }

    /// <summary>The same in words.</summary>
    public string GetTopPlayersPercentText(int stepIndex)
    {
        LocalizationParametersController.SetParameter(
            "XP_ROAD_TOP_PLAYERS",
            $"{Maths.Round(TopPlayersPercentage(stepIndex) * 100)}"
        );
        return LocalizationManager.GetTranslation("XPRoadTopPlayers");
    }
}
