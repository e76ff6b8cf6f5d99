namespace Tolva2.Cloud;

/// <summary>
/// Whole seconds since 1970 for what is saved. It starts with the device's time and, where a server is named, follows that
/// server's, read again every four hours.
/// </summary>
public sealed class TrustedTime : Component
{
    const double ServerRefreshInSec = 14400;

    /// <summary>Until a server that did not answer is asked again.</summary>
    const double RetryInSec = 60;

    static long _epochSecs;
    static double _localSecs;
    static double _secondsSinceRequest;
    static bool _hasLoggedFailure;

    /// <summary>Where a server tells the time; nowhere by default. A new one is asked at once.</summary>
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

    /// <summary>A server has set the clock since the last reset.</summary>
    public static bool Trusted { get; set; }

    /// <summary>It is as right as it will ever be: no server is still to be heard.</summary>
    public static bool IsReady => Trusted || ServerEndpoint == "";

    public static long Timestamp => _epochSecs + (long)_localSecs;

    /// <summary>What the device's time lacks of it, in seconds.</summary>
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
        _secondsSinceRequest = double.MaxValue;
    }

    protected override void OnCreated() => ResetTime();

    protected override void OnUpdate()
    {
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
        // Any server dates its answers, also where it has no time to tell.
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
