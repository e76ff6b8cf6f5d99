using Newtonsoft.Json;

namespace Tolva2.Configuration;

/// <summary>Settings for reporting how much new players play during their first days.</summary>
public sealed class UserQualityConfig : FeatureConfig
{
    public bool IsEnabled = true;

    [JsonText(typeof(UserQualityParameters))]
    public string ParametersJson = Json.Serialize(new UserQualityParameters());

    public override bool GetIsEnabledValue() => IsEnabled;
}

/// <summary>
/// What new players must reach for each reported event. Each table below has a row for each entry of <see cref="TrackDays"/> and
/// a column for each entry of <see cref="DayEventFormats"/>.
/// </summary>
public sealed class UserQualityParameters
{
    /// <summary>Names of the events, from the easiest to the hardest. {0} is replaced by the number of the day.</summary>
    [JsonProperty("A")]
    public string[] DayEventFormats = ["d{0}okUser", "d{0}goodUser", "d{0}bestUser"];

    /// <summary>Tokens for the reported events in an external statistics service, by the name of the event.</summary>
    [JsonProperty("B")]
    public Dictionary<string, string> AdjustDayEventFormats = new()
    {
        ["d0okUser"] = "t0ok01",
        ["d0goodUser"] = "t0gd02",
        ["d0bestUser"] = "t0bs03",
        ["d1okUser"] = "t1ok04",
        ["d1goodUser"] = "t1gd05",
        ["d1bestUser"] = "t1bs06",
        ["d3okUser"] = "t3ok07",
        ["d3goodUser"] = "t3gd08",
        ["d3bestUser"] = "t3bs09",
    };

    /// <summary>The periods in which players are watched: from the first launch until this many days later.</summary>
    [JsonProperty("C")]
    public int[] TrackDays = [1, 2, 4];

    /// <summary>How often a new player must have started the game to be reported as ok, good or best, for each period.</summary>
    [JsonProperty("D")]
    public float[][] SessionCountDaysQualityTiers =
    [
        [7, 10, 15],
        [8, 12, 23],
        [10, 15, 23],
    ];

    /// <summary>How many seconds a new player must have played to be reported as ok, good or best, for each period.</summary>
    [JsonProperty("E")]
    public float[][] PlaytimeDaysQualityTiers =
    [
        [1400, 2000, 3100],
        [2200, 3200, 4500],
        [2500, 3400, 4800],
    ];

    /// <summary>How often a new player must have waited for a reward, by period (rows) and reported event (columns).</summary>
    [JsonProperty("F")]
    public float[][] AdImpressionsDaysQualityTiers =
    [
        [11, 17, 22],
        [15, 24, 37],
        [19, 33, 51],
    ];

    [JsonIgnore]
    public bool HasMatchingListLengths =>
        TrackDays.Length > 0
        && new[]
        {
            SessionCountDaysQualityTiers,
            PlaytimeDaysQualityTiers,
            AdImpressionsDaysQualityTiers,
        }.All(days =>
            days.Length == TrackDays.Length
            && days.All(tiers => tiers.Length == DayEventFormats.Length)
        );
}
