namespace Tolva2.Cloud;

/// <summary>
/// Clock that takes its time from a server: from the game server that stores the accounts, if there is one. If no server is
/// known, this is the device's time.
/// </summary>
public sealed class NakamaTimeController : ITimeController
{
    const int MaxAttempts = 2;
    const float RetryDelay = 1;
    const float RequestTimeout = 5;
    const float MaxTotalTimeout = 10;

    TimeSpan _dateDelta;
    string[] _serverAddresses = [];
    CancellationTokenSource? _syncCancellation;

    /// <summary>Addresses of more time servers, which are asked if the game server does not answer.</summary>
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
        _serverAddresses = GetTimeServerAddresses();
        if (_serverAddresses.Length == 0)
        {
            FallBackToDeviceTime();
            return;
        }
        _syncCancellation = new();
        _syncCancellation.CancelAfter(TimeSpan.FromSeconds(MaxTotalTimeout));
        SyncTime(_syncCancellation.Token).Forget("The time sync");
    }

    public void StopSync()
    {
        _syncCancellation?.Cancel();
        _syncCancellation = null;
    }

    string[] GetTimeServerAddresses() =>
        ServiceController.Get<DataSavingController>().TimeServerAddress is { } own
            ? [own, .. Providers]
            : [.. Providers];

    async Task SyncTime(CancellationToken cancellation)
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
                _serverAddresses[attempt % _serverAddresses.Length],
                RequestTimeout,
                cancellation
            );
            if (ServerTime.Parse(answer) is { } time)
            {
                _dateDelta = time - Clock.UtcNow;
                IsSynced = true;
                return;
            }
            Log.Warning(
                $"NakamaTime: no time from {_serverAddresses[attempt % _serverAddresses.Length]}: {answer.Error ?? "unreadable"}"
            );
        }
        // Do nothing if this synchronisation was stopped or replaced by a newer one.
        if (_syncCancellation?.Token == cancellation)
            FallBackToDeviceTime();
    }

    void FallBackToDeviceTime()
    {
        _dateDelta = TimeSpan.Zero;
        IsUnavailable = true;
    }
}
