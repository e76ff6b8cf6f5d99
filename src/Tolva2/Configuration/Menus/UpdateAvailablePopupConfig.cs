namespace Tolva2.Configuration;

/// <summary>Settings for the popup that tells players with an old version of the game to update it.</summary>
[UnusedSettings(
    nameof(IsEnabled),
    nameof(AppleStoreLink),
    Reason = "MinimumVersion and AndroidStoreLink are used instead"
)]
public sealed class UpdateAvailablePopupConfig() : OptionalFeatureConfig(isEnabled: false)
{
    /// <summary>Page with the new version for all systems, despite the name. If empty, the popup has no link.</summary>
    [WebAddress]
    public string AndroidStoreLink = "";

    [WebAddress]
    public string AppleStoreLink = "";

    /// <summary>Oldest version that does not show the popup, or an empty string to turn the popup off.</summary>
    public string MinimumVersion = "";
}
