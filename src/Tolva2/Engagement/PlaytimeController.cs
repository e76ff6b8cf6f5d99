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

/// <summary>Counts how long the game has been played in total, in steps of 30 seconds. Pauses do not count.</summary>
public sealed class PlaytimeController : Component, IService
{
    const int StepSeconds = 30;

    float _lastStepTime;
    bool _isInitialized;

    /// <summary>Raised after each step, with the total time played in seconds.</summary>
    public event Action<long>? PlaytimeUpdated;

    public void OnServiceInitialize()
    {
        // Read the saved total now, so that an error in it is logged at the start and not during a match.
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
