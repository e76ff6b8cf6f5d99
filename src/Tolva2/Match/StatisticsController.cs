using Tolva2.Missions;

namespace Tolva2.Match;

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
    public StatisticsDataModel Model => StatisticsDataModel.Instance;

    /// <summary>The best score as it was when the current or last match began.</summary>
    public float BestBeforeMatch { get; private set; }

    public void OnServiceInitialize()
    {
        BestBeforeMatch = Model.BestScore;
        EventBus.GameStarted += _ => BestBeforeMatch = Model.BestScore;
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
