namespace Tolva2.Missions;

public sealed class StatisticsDataModel : AbstractDataModel<StatisticsDataModel>
{
    protected override string KeyPrefix => "Statistics";

    /// <summary>The largest share of an arena that the player ever had, in percent.</summary>
    public float BestScore
    {
        get => GetFloat("BestScore");
        set => SetFloat("BestScore", value);
    }
}

/// <summary>Keeps the player's best share of an arena.</summary>
public sealed class StatisticsController : IService
{
    float _bestBeforeMatch;

    public StatisticsDataModel Model => StatisticsDataModel.Instance;

    /// <summary>The current or last match has brought it, and it reads better than the one before.</summary>
    public bool IsNewBestScore =>
        ToDisplayedPercent(Model.BestScore) > ToDisplayedPercent(_bestBeforeMatch);

    /// <summary>What players read of a share: every match ends with one percent at least.</summary>
    public static float ToDisplayedPercent(float landPercent) =>
        MathF.Max(1, MathF.Floor(landPercent));

    public void OnServiceInitialize()
    {
        _bestBeforeMatch = Model.BestScore;
        EventBus.GameStarted += _ => _bestBeforeMatch = Model.BestScore;
    }

    /// <summary>Takes a share if it is the best; each new whole percent counts for the missions.</summary>
    public void SetBestScore(float share)
    {
        var best = Model.BestScore;
        if (share <= best)
            return;
        Model.BestScore = share;
        if (MathF.Floor(share) > MathF.Floor(best))
            ServiceController
                .TryGet<MissionProgressController>()
                ?.RegisterProgress(MissionMetrics.Highscore, 1);
    }

    public void ResetBestScore() => Model.BestScore = 0;
}
