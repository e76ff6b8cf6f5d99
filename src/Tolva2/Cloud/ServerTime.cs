using Newtonsoft.Json;

namespace Tolva2.Cloud;

/// <summary>The answer of a time server.</summary>
sealed class ServerTime
{
    /// <summary>A server that says it is earlier than this said nothing.</summary>
    static readonly DateTime Earliest = new(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    static readonly DateTime Latest = new(2100, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    [JsonProperty("epoch_seconds")]
    public long EpochSeconds { get; set; }

    /// <summary>Reads the time out of the answer's text, else out of its date header.</summary>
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
