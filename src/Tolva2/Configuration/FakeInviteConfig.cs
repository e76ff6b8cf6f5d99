namespace Tolva2.Configuration;

/// <summary>Asks the player to tell friends about the game.</summary>
public sealed class FakeInviteConfig : OptionalFeatureConfig, IEconomyFeature
{
    /// <summary>Matches until the game asks by itself; -1 never asks.</summary>
    [Limits(-1)]
    public int AutoShowAfterGames = 10;
    public string Tap = "co_02";

    /// <summary>Stands at the end of the message.</summary>
    [WebAddress]
    public string Link = "";

    IEnumerable<string> IEconomyFeature.DebugTapIds => [Tap];
}
