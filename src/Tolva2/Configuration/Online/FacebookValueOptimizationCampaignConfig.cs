using Newtonsoft.Json;

namespace Tolva2.Configuration;

/// <summary>Settings for reporting advertising revenue to a marketing campaign. By default, nothing is reported.</summary>
public sealed class FacebookValueOptimizationCampaignConfig
{
    [JsonProperty("sendEvents")]
    public bool SendEvents = false;

    /// <summary>Total revenue at which the game sends a report and starts again from 0. With 0, it never does.</summary>
    [JsonProperty("highRevenueThreshold")]
    public double HighRevenueThreshold = 0;
}
