namespace Tolva2.Missions;

public sealed class StatisticsDataModel : AbstractDataModel<StatisticsDataModel>
{
    protected override string KeyPrefix => "Statistics";

    /// <summary>The largest percentage of an arena that the player has owned since the last reset.</summary>
    public float BestScore
    {
        get => GetFloat("BestScore");
        set => SetFloat("BestScore", value);
    }
}

/// <summary>Keeps the player's best score, which is the largest share of an arena that they have owned.</summary>
public sealed class StatisticsController : IService
{
    float _bestBeforeMatch;

    public StatisticsDataModel Model => StatisticsDataModel.Instance;

    /// <summary>Whether the current or last match has improved the best score by at least one whole percent.</summary>
    public bool IsNewBestScore =>
        ToDisplayedPercent(Model.BestScore) > ToDisplayedPercent(_bestBeforeMatch);

    /// <summary>
    /// Whether there was a best score to beat in the current or last match. The land with which each match starts is none.
    /// </summary>
    public bool HadBestScoreBeforeMatch => ToDisplayedPercent(_bestBeforeMatch) > 1;

    /// <summary>
    /// Returns a percentage of land as the player sees it during a match and in the country: rounded down, and at least 1.
    /// </summary>
    public static float ToDisplayedPercent(float landPercent) =>
        MathF.Floor(MathF.Max(1, landPercent));

    public void OnServiceInitialize()
    {
        _bestBeforeMatch = Model.BestScore;
        EventBus.GameStarted += _ => _bestBeforeMatch = Model.BestScore;
    }

    /// <summary>
    /// Saves share, in percent, if it is a new best score. Missions count it if it reaches a new whole percent.
    /// </summary>
    public void SetBestScore(float share)
    {
        var best = Model.BestScore;
        if (share <= best)
            return;
        Model.BestScore = share;
        if (MathF.Floor(share) > MathF.Floor(best))
            ServiceController
                .Get<MissionProgressController>()
                .RegisterProgress(MissionMetrics.Highscore, 1);
    }

    public void ResetBestScore() => Model.BestScore = 0;
}
