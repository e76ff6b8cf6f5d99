namespace Tolva2.Configuration;

/// <summary>Older versions than this one are asked to update.</summary>
[UnusedSettings(nameof(AppleStoreLink), Reason = "the game is in no such store")]
public sealed class UpdateAvailablePopupConfig() : OptionalFeatureConfig(isEnabled: false)
{
    [WebAddress]
    public string AndroidStoreLink = "";

    [WebAddress]
    public string AppleStoreLink = "";
    public string MinimumVersion = "";
}
