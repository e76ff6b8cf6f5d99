namespace Tolva2.Cloud;

/// <summary>
/// Whole seconds since 1970 for what is saved. It starts with the device's time and, where a server is named, follows that
/// server's, read again every four hours.
/// </summary>
public sealed class TrustedTime : Component
{
    const double ServerRefreshInSec = 14400;

    static long _epochSecs;
    static double _localSecs;

    /// <summary>Where a server tells the time; none by default.</summary>
    public string ServerEndpoint { get; init; } = "";

    /// <summary>A server has set the clock since the last reset.</summary>
    public static bool Trusted { get; set; }

    /// <summary>What the device's time lacks of it, in seconds.</summary>
    public static long Correction => Timestamp - Clock.UtcNow.ToUnixSeconds();

    public static long Timestamp => _epochSecs + (long)_localSecs;

    public static long TimestampFromNow(long secs) => Timestamp + secs;

    public static long TimestampFromNow(TimeSpan span) => Timestamp + (long)span.TotalSeconds;

    public static bool IsExpired(long futureTimestamp) => futureTimestamp < Timestamp;

    public static string ToString(long timestamp, string format) =>
        DateTime.UnixEpoch.AddSeconds(timestamp).ToString(format);

    public static string GetRemainingTimeFormatted(long futureTime, string format) =>
        ToString(Math.Max(0, futureTime - Timestamp), format);

    public static void ResetTime()
    {
        Trusted = false;
        _epochSecs = Clock.UtcNow.ToUnixSeconds() - (long)ServerRefreshInSec;
        // The clock counts as old, so that the first frame asks the server.
        _localSecs = ServerRefreshInSec;
    }

    protected override void OnCreated() => ResetTime();

    protected override void OnUpdate()
    {
        _localSecs += Clock.RealDelta;
        if (_localSecs <= ServerRefreshInSec)
            return;
        var whole = (long)_localSecs;
        _epochSecs += whole;
        _localSecs -= whole;
        if (ServerEndpoint != "")
            AskServer().Forget("Asking for the time");
    }

    async Task AskServer()
    {
        var answer = await WebRequest.Get(ServerEndpoint);
        if (answer.Succeeded && ServerTime.Read(answer) is { } time)
            (_epochSecs, Trusted) = (time.ToUnixSeconds(), true);
        else
            Log.Error($"ERROR in Trusted Time. {answer.Error ?? "The answer has no time"}");
    }
}
