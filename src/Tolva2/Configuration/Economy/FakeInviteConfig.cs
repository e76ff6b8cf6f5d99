namespace Tolva2.Configuration;

/// <summary>Settings for a popup that rewards invitations to friends. The game cannot check whether they arrive.</summary>
public sealed class FakeInviteConfig : OptionalFeatureConfig, IEconomyFeature
{
    /// <summary>Number of matches after which the popup opens by itself, once. -1 means never.</summary>
    [Limits(-1)]
    public int AutoShowAfterGames = 10;
    public string Tap = "co_02";

    /// <summary>Web address at the end of the invitation, or an empty string.</summary>
    [WebAddress]
    public string Link = "";

    IEnumerable<string> IEconomyFeature.DebugTapIds => [Tap];
}
