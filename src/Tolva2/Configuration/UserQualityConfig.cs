using Newtonsoft.Json;

namespace Tolva2.Configuration;

/// <summary>Marks how much a player plays in the first days.</summary>
public sealed class UserQualityConfig : FeatureConfig
{
    public bool IsEnabled = true;

    [JsonText(typeof(UserQualityParameters))]
    public string ParametersJson = Json.Serialize(new UserQualityParameters());

    public override bool GetIsEnabledValue() => IsEnabled;
}

/// <summary>For each tracked day, what earns each tier; the lowest tier stands first.</summary>
public sealed class UserQualityParameters
{
    [JsonProperty("A")]
    public string[] DayEventFormats = ["d{0}okUser", "d{0}goodUser", "d{0}bestUser"];

    /// <summary>The token under which each event is known outside.</summary>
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

    /// <summary>Each covers the days since the first launch that are below it.</summary>
    [JsonProperty("C")]
    public int[] TrackDays = [1, 2, 4];

    [JsonProperty("D")]
    public float[][] SessionCountDaysQualityTiers =
    [
        [7, 10, 15],
        [8, 12, 23],
        [10, 15, 23],
    ];

    /// <summary>In seconds.</summary>
    [JsonProperty("E")]
    public float[][] PlaytimeDaysQualityTiers =
    [
        [1400, 2000, 3100],
        [2200, 3200, 4500],
        [2500, 3400, 4800],
    ];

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
