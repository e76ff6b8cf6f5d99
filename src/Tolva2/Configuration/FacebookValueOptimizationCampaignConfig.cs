using Newtonsoft.Json;

namespace Tolva2.Configuration;

/// <summary>What a campaign wants to hear of. It belongs to no feature, and as shipped it hears nothing.</summary>
public sealed class FacebookValueOptimizationCampaignConfig
{
    [JsonProperty("sendEvents")]
    public bool SendEvents = false;

    /// <summary>The revenue that is worth telling; 0 adds nothing up.</summary>
    [JsonProperty("highRevenueThreshold")]
    public double HighRevenueThreshold = 0;
}
