namespace Tolva2.Configuration;

/// <summary>Where players meet. The settings show a button for each page that is set.</summary>
public sealed class DiscordConfig : FeatureConfig
{
    [WebAddress]
    public string DiscordLink = "";

    [WebAddress]
    public string YoutubeLink = "";

    [WebAddress]
    public string TikTokLink = "";

    [WebAddress]
    public string InstagramLink = "";

    [WebAddress]
    public string FacebookLink = "";

    /// <summary>Where players ask for help.</summary>
    [WebAddress]
    public string HelpLink = "";
}
