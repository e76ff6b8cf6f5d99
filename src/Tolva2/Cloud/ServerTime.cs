using Newtonsoft.Json;

namespace Tolva2.Cloud;

/// <summary>Response of a time server.</summary>
sealed class ServerTime
{
    /// <summary>Earliest time that is accepted. A server that tells an earlier one must be wrong.</summary>
    static readonly DateTime Earliest = new(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    static readonly DateTime Latest = new(2100, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    [JsonProperty("epoch_seconds")]
    public long EpochSeconds { get; set; }

    /// <summary>
    /// Returns the time from the body of the response or, if there is none, from its date header. Null if both are missing or
    /// implausible.
    /// </summary>
    public static DateTime? Parse(ServerResponse response)
    {
        if (
            Json.TryParse<ServerTime>(response.Body, out var time)
            && ToTimeIfPlausible(time.EpochSeconds) is { } fromBody
        )
            return fromBody;
        return ToTimeIfPlausible(response.Date?.ToUnixTimeSeconds() ?? 0);
    }

    static DateTime? ToTimeIfPlausible(long seconds) =>
        seconds > Earliest.ToUnixSeconds() && seconds < Latest.ToUnixSeconds()
            ? DateTime.UnixEpoch.AddSeconds(seconds)
            : null;
}

public static class UnixTime
{
    public static long ToUnixSeconds(this DateTime utc) =>
        (long)Math.Floor((utc - DateTime.UnixEpoch).TotalSeconds);
}
