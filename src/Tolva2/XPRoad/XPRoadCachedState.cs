namespace Tolva2.XPRoad;

/// <summary>
/// The road as the player saw it last in some place, so that what came since then can be shown. The misspelt key is stored
/// by every game that there is.
/// </summary>
public sealed class XPRoadCachedState(XPRoadController road, string postfix)
{
    public string RankId
    {
        get => TolvaStorage.GetString(GetStorageKey("CachedRank"), XPRoadController.FirstRankId);
        private set => TolvaStorage.SetString(GetStorageKey("CachedRank"), value);
    }

    /// <summary>Follows from the balance: accounts keep that of every place, but not this.</summary>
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

    /// <summary>A road that has become shorter keeps the player on it.</summary>
    public void Validate()
    {
        if (road.Model.GetRankModel(RankId) is null)
            RankId = road.CurrentStep.Rank.RankId;
    }

    /// <summary>The player has seen everything.</summary>
    public void Update()
    {
        RankId = road.CurrentStep.Rank.RankId;
        XpBalance = road.CurrentXpBalance;
        // Earlier games ask for it by itself.
        TolvaStorage.SetInt(GetStorageKey("CachecdStep"), StepIndex);
        StepProgress = road.CurrentStepProgress;
        TotalProgress = road.TotalProgress;
    }

    string GetStorageKey(string name) => $"Tolva2.XPRoad.{name}_{postfix}";
}
