namespace Tolva2.Cloud;

/// <summary>
/// The device's time, corrected by a time server. Without the address of one nothing is asked, and the device's time counts
/// at once.
/// </summary>
public sealed class NakamaTimeController : ITimeController
{
    const int MaxAttempts = 2;
    const float RetryDelay = 1;
    const float RequestTimeout = 5;
    const float MaxTotalTimeout = 10;

    TimeSpan _dateDelta;
    CancellationTokenSource? _sync;

    /// <summary>Addresses of time servers, in the order in which they are asked.</summary>
    public List<string> Providers { get; init; } = [];

    public DateTime UtcNow => Clock.UtcNow + _dateDelta;

    public DateTime LocalNow => UtcNow.ToLocalTime();

    public DateTime LocalNowUncached => LocalNow;

    public bool IsSynced { get; private set; }

    public bool IsUnavailable { get; private set; }

    public void StartSync()
    {
        StopSync();
        (IsSynced, IsUnavailable) = (false, false);
        if (Providers.Count == 0)
        {
            FallBackToLocalTime();
            return;
        }
        _sync = new();
        _sync.CancelAfter(TimeSpan.FromSeconds(MaxTotalTimeout));
        Sync(_sync.Token).Forget("The time sync");
    }

    public void StopSync()
    {
        _sync?.Cancel();
        _sync = null;
    }

    async Task Sync(CancellationToken cancellation)
    {
        for (
            var attempt = 0;
            attempt < MaxAttempts && !cancellation.IsCancellationRequested;
            attempt++
        )
        {
            if (attempt > 0)
                await Wait.Seconds(RetryDelay, Pace.Unscaled).Unless(cancellation);
            var answer = await WebRequest.Get(
                Providers[attempt % Providers.Count],
                RequestTimeout,
                cancellation
            );
            if (answer.Succeeded && ServerTime.Read(answer) is { } time)
            {
                _dateDelta = time - Clock.UtcNow;
                IsSynced = true;
                return;
            }
            Log.Warning(
                $"NakamaTime: no time from {Providers[attempt % Providers.Count]}: {answer.Error ?? "unreadable"}"
            );
        }
        // A sync that was stopped or replaced has nothing more to say.
        if (_sync?.Token == cancellation)
            FallBackToLocalTime();
    }

    void FallBackToLocalTime()
    {
        _dateDelta = TimeSpan.Zero;
        IsUnavailable = true;
    }
}
