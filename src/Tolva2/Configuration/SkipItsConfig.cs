namespace Tolva2.Configuration;

/// <summary>Tickets that stand in for a break.</summary>
[UnusedSettings(nameof(FreeSkipIts), Reason = "what introduces tickets gives IntroTap")]
public sealed class SkipItsConfig : OptionalFeatureConfig, IEconomyFeature
{
    /// <summary>Matches until tickets are found among the prizes.</summary>
    public int FreeSkipItsAppearance = 14;
    public int FreeSkipIts = 1;

    /// <summary>Given when tickets are introduced.</summary>
    public string IntroTap = "sk_01";

    IEnumerable<string> IEconomyFeature.DebugTapIds => [IntroTap];
}
