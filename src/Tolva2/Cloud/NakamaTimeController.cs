namespace Tolva2.Cloud;

/// <summary>
/// The device's time, corrected by a time server: the game server of the accounts, where there are any. Without the address of
/// one nothing is asked, and the device's time counts at once.
/// </summary>
public sealed class NakamaTimeController : ITimeController
{
    const int MaxAttempts = 2;
    const float RetryDelay = 1;
    const float RequestTimeout = 5;
    const float MaxTotalTimeout = 10;

    TimeSpan _dateDelta;
    string[] _servers = [];
    CancellationTokenSource? _sync;

    /// <summary>Addresses of more time servers, in the order in which they are asked.</summary>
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
        _servers = FindServers();
        if (_servers.Length == 0)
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

    string[] FindServers() =>
        ServiceController.TryGet<DataSavingController>()?.TimeServer is { } own
            ? [own, .. Providers]
            : [.. Providers];

    async Task Sync(CancellationToken cancellation)
    {
        for (
            var attempt = 0;
            attempt < MaxAttempts && !cancellation.IsCancellationRequested;
            attempt++
        )
        {
            if (attempt > 0)
                await Wait.Seconds(RetryDelay, TimeSource.Unscaled).WithCancellation(cancellation);
            var answer = await WebRequest.Get(
                _servers[attempt % _servers.Length],
                RequestTimeout,
                cancellation
            );
            if (ServerTime.Read(answer) is { } time)
            {
                _dateDelta = time - Clock.UtcNow;
                IsSynced = true;
                return;
            }
            Log.Warning(
                $"NakamaTime: no time from {_servers[attempt % _servers.Length]}: {answer.Error ?? "unreadable"}"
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
