using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>Tells players of an old version that there is a newer one. They can continue without it.</summary>
public sealed class UpdateAvailableController : Component, IService
{
    int _clickCount;

    /// <summary>Whether this version is older than the configured minimum version.</summary>
    public static bool IsVersionOutdated => IsOlder(BuildInfo.Version, Config.MinimumVersion);

    static UpdateAvailablePopupConfig Config =>
        FeatureManager.Configuration.UpdateAvailablePopup.Config;

    /// <summary>Shows the message. The returned task completes when the player chooses to continue.</summary>
    public async Task ShowPopup()
    {
        var dismissed = new TaskCompletionSource();
        (string, Action) later = ("Later", () => dismissed.TrySetResult());
        // Without a valid link to the new version, the message has no button for it.
        var message = ExternalLinks.TryParse(Config.AndroidStoreLink, out _)
            ? BlockingMessage.Show(Object, "UpdateAvailable", ("Update", OnUpdateClicked), later)
            : BlockingMessage.Show(Object, "UpdateAvailable", later);
        TrackingHelper.TrackShow("update_available_popup", Version);
        await dismissed.Task;
        message.Destroy();
    }

    internal static bool IsOlder(string version, string minimumVersion) =>
        VersionParser.TryParse(minimumVersion, out var oldest)
        && VersionParser.TryParse(version, out var own)
        && !oldest.IsLessThanOrEqual(own);

    static Dictionary<string, object> Version => new() { ["app_version"] = BuildInfo.Version };

    void OnUpdateClicked()
    {
        ExternalLinks.Open(Config.AndroidStoreLink).Forget("Opening the page of the update");
        if (_clickCount++ == 0)
            TrackingHelper.TrackClick("update_button_first", parameters: Version);
        TrackingHelper.TrackClick(
            "update_button_repeat",
            parameters: new Dictionary<string, object>(Version) { ["click_number"] = _clickCount }
        );
    }
}
