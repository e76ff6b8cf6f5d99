namespace Tolva2.XPRoad;

/// <summary>
/// The progress that the player saw on their last visit to a screen, so that the next visit can animate what is new. The misspelt
/// "CachecdStep" is part of existing saves and must not change.
/// </summary>
public sealed class XPRoadCachedState(XPRoadController road, string postfix)
{
    public string RankId
    {
        get => TolvaStorage.GetString(GetStorageKey("CachedRank"), XPRoadController.FirstRankId);
        private set => TolvaStorage.SetString(GetStorageKey("CachedRank"), value);
    }

    /// <summary>
    /// Index of the step that the player saw last. It follows from <see cref="XpBalance"/>, because the cloud save does not
    /// contain it for both screens.
    /// </summary>
    public int StepIndex => road.Model.GetStepAt(Math.Max(0, XpBalance)).Index;

    public int XpBalance
    {
        get => TolvaStorage.GetInt(GetStorageKey("CachedXp"));
        private set => TolvaStorage.SetInt(GetStorageKey("CachedXp"), value);
    }

    public float StepProgress
    {
        get => TolvaStorage.GetFloat(GetStorageKey("CachedStepProgress"));
        private set => TolvaStorage.SetFloat(GetStorageKey("CachedStepProgress"), value);
    }

    public float TotalProgress
    {
        get => TolvaStorage.GetFloat(GetStorageKey("CachedTotalProgress"));
        private set => TolvaStorage.SetFloat(GetStorageKey("CachedTotalProgress"), value);
    }

    /// <summary>Replaces a saved rank that no longer exists with the player's current rank.</summary>
    public void Validate()
    {
        if (road.Model.GetRankModel(RankId) is null)
            RankId = road.CurrentStep.Rank.RankId;
    }

    /// <summary>Saves the player's current progress. Call this after the player has seen it.</summary>
    public void Update()
    {
        RankId = road.CurrentStep.Rank.RankId;
        XpBalance = road.CurrentXpBalance;
        // The game does not read this value itself, but the cloud save contains it.
        TolvaStorage.SetInt(GetStorageKey("CachecdStep"), StepIndex);
        StepProgress = road.CurrentStepProgress;
        TotalProgress = road.TotalProgress;
    }

    string GetStorageKey(string name) => $"Tolva2.XPRoad.{name}_{postfix}";
}
