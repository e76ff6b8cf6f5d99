namespace Tolva2.Configuration;

/// <summary>Links to web pages about the game. The settings popup has a button for each link that is not empty.</summary>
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

    [WebAddress]
    public string HelpLink = "";
}
