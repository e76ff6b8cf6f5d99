namespace Tolva2.Configuration;

/// <summary>Settings for tickets. A ticket brings a reward at once that would take a few seconds of waiting.</summary>
[UnusedSettings(nameof(FreeSkipIts), Reason = "IntroTap is used instead")]
public sealed class SkipItsConfig : OptionalFeatureConfig, IEconomyFeature
{
    /// <summary>How many matches the player must have started before tickets appear.</summary>
    public int FreeSkipItsAppearance = 14;
    public int FreeSkipIts = 1;

    /// <summary>Tickets that the player gets when they appear for the first time, as an ID in data/economy.json.</summary>
    public string IntroTap = "sk_01";

    IEnumerable<string> IEconomyFeature.DebugTapIds => [IntroTap];
}
