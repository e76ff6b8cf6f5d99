namespace Tolva2.Cloud;

/// <summary>
/// Clock for times in saved data, in whole seconds since 1970. It starts with the device's time. If there is a server to ask, it
/// takes over the server's time every four hours.
/// </summary>
public sealed class TrustedTime : Component
{
    const double ServerRefreshInSec = 14400;

    /// <summary>Seconds until the next attempt if the server did not answer.</summary>
    const double RetryInSec = 60;

    /// <summary>A larger jump of the device's clock means that the computer slept, or that somebody set the clock.</summary>
    const double MaxClockJumpInSec = 1;

    static long _epochSecs;
    static double _localSecs;
    static double _secondsSinceRequest;
    static DateTime _lastDeviceTime;
    static bool _hasLoggedFailure;

    /// <summary>Address of a server that tells the time. Empty by default: the device's time is used then.</summary>
    public static string ServerEndpoint
    {
        get;
        set
        {
            if (value != field)
                (_secondsSinceRequest, Trusted) = (double.MaxValue, false);
            field = value;
        }
    } = "";

    /// <summary>Whether the time comes from a server.</summary>
    public static bool Trusted { get; set; }

    /// <summary>Whether the time is final: it comes from a server, or there is no server to ask.</summary>
    public static bool IsReady => Trusted || ServerEndpoint == "";

    public static long Timestamp => _epochSecs + (long)_localSecs;

    /// <summary>How far this clock is ahead of the device's clock, in seconds. Negative if it is behind.</summary>
    public static long SecondsAheadOfDevice => Timestamp - Clock.UtcNow.ToUnixSeconds();

    public static long TimestampFromNow(long secs) => Timestamp + secs;

    public static long TimestampFromNow(TimeSpan span) => Timestamp + (long)span.TotalSeconds;

    public static bool IsExpired(long futureTimestamp) => futureTimestamp < Timestamp;

    public static string ToString(long timestamp, string format) =>
        DateTime.UnixEpoch.AddSeconds(timestamp).ToString(format);

    public static string GetRemainingTimeFormatted(long futureTime, string format) =>
        ToString(Math.Max(0, futureTime - Timestamp), format);

    public static void ResetTime()
    {
        Trusted = _hasLoggedFailure = false;
        _epochSecs = Clock.UtcNow.ToUnixSeconds();
        _localSecs = 0;
        _lastDeviceTime = Clock.UtcNow;
        _secondsSinceRequest = double.MaxValue;
    }

    protected override void OnCreated() => ResetTime();

    protected override void OnUpdate()
    {
        var deviceSecs = (Clock.UtcNow - _lastDeviceTime).TotalSeconds;
        _lastDeviceTime = Clock.UtcNow;
        // The seconds during which the computer slept were not counted, so ask the server again.
        if (Math.Abs(deviceSecs - Clock.RealDelta) > MaxClockJumpInSec)
            ResetTime();
        else
            _localSecs += Clock.RealDelta;
        _secondsSinceRequest += Clock.RealDelta;
        if (
            ServerEndpoint == ""
            || _secondsSinceRequest <= (Trusted ? ServerRefreshInSec : RetryInSec)
        )
            return;
        _secondsSinceRequest = 0;
        SyncWithServer(ServerEndpoint).Forget("Asking for the time");
    }

    protected override void OnDestroyed() => ServerEndpoint = "";

    static async Task SyncWithServer(string endpoint)
    {
        var answer = await WebRequest.Get(endpoint);
        if (endpoint != ServerEndpoint)
            return;
        // Errors are not checked, because even an error response has a date header with the time.
        if (ServerTime.Parse(answer) is { } time)
        {
            (_epochSecs, _localSecs) = (time.ToUnixSeconds(), 0);
            (Trusted, _hasLoggedFailure) = (true, false);
        }
        else if (!_hasLoggedFailure)
        {
            _hasLoggedFailure = true;
            Log.Warning($"ERROR in Trusted Time. {answer.Error ?? "The answer has no time"}");
        }
    }
}
