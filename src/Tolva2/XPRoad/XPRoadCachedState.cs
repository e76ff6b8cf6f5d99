namespace Tolva2.XPRoad;

/// <summary>
/// The road as the player saw it last in some place, so that what came since then can be shown. The misspelt key is stored
/// by every game that there is.
/// </summary>
public sealed class XPRoadCachedState(XPRoadController road, string postfix)
{
    public string RankId
    {
        get => TolvaStorage.GetString(KeyOf("CachedRank"), XPRoadController.FirstRank);
        private set => TolvaStorage.SetString(KeyOf("CachedRank"), value);
    }

    /// <summary>Follows from the balance: accounts keep that of every place, but not this.</summary>
    public int StepIndex => road.Model.StepAt(Math.Max(0, XpBalance)).Index;

    public int XpBalance
    {
        get => TolvaStorage.GetInt(KeyOf("CachedXp"));
        private set => TolvaStorage.SetInt(KeyOf("CachedXp"), value);
    }

    public float StepProgress
    {
        get => TolvaStorage.GetFloat(KeyOf("CachedStepProgress"));
        private set => TolvaStorage.SetFloat(KeyOf("CachedStepProgress"), value);
    }

    public float TotalProgress
    {
        get => TolvaStorage.GetFloat(KeyOf("CachedTotalProgress"));
        private set => TolvaStorage.SetFloat(KeyOf("CachedTotalProgress"), value);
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
        TolvaStorage.SetInt(KeyOf("CachecdStep"), StepIndex);
        StepProgress = road.CurrentStepProgress;
        TotalProgress = road.TotalProgress;
    }

    string KeyOf(string value) => $"Tolva2.XPRoad.{value}_{postfix}";
}
