namespace Tolva2.Engagement;

public sealed class PlaytimeDataModel : AbstractDataModel<PlaytimeDataModel>
{
    protected override string KeyPrefix => "Playtime";

    public long TotalPlaytimeInSeconds
    {
        get => GetLong("TotalPlaytimeInSeconds");
        set => SetLong("TotalPlaytimeInSeconds", value);
    }
}

/// <summary>Adds up how long the game was played, in steps; a pause does not count.</summary>
public sealed class PlaytimeController : Component, IService
{
    const int StepSeconds = 30;

    float _lastStepTime;
    bool _isInitialized;

    /// <summary>Another step was played; the total in seconds.</summary>
    public event Action<long>? PlaytimeUpdated;

    public void OnServiceInitialize()
    {
        // A damaged total is told at the start, not in the midst of a match.
        _ = PlaytimeDataModel.Instance.TotalPlaytimeInSeconds;
        (_lastStepTime, _isInitialized) = (Clock.Time, true);
    }

    protected override void OnUpdate()
    {
        if (!_isInitialized || Clock.Time <= _lastStepTime + StepSeconds)
            return;
        _lastStepTime = Clock.Time;
        var total = PlaytimeDataModel.Instance.TotalPlaytimeInSeconds += StepSeconds;
        Safely.Raise(PlaytimeUpdated, total);
    }
}
