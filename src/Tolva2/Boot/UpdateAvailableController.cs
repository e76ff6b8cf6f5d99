using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>Tells players of an old version that there is a newer one. They may go on with what they have.</summary>
public sealed class UpdateAvailableController : Component, IService
{
    int _clickCount;

    /// <summary>Whether this version is older than the oldest that we want to see.</summary>
    public static bool IsVersionOutdated => IsOlder(BuildInfo.Version, Config.MinimumVersion);

    static UpdateAvailablePopupConfig Config =>
        FeatureManager.Configuration.UpdateAvailablePopup.Config;

    /// <summary>Done when the player goes on.</summary>
    public async Task ShowPopup()
    {
        var goesOn = new TaskCompletionSource();
        (string, Action) later = ("Later", () => goesOn.TrySetResult());
        // Where no page offers the new version, the message only tells of it.
        var message = ExternalLinks.TryParse(Config.AndroidStoreLink, out _)
            ? BlockingMessage.Show(Object, "UpdateAvailable", ("Update", OnUpdateClicked), later)
            : BlockingMessage.Show(Object, "UpdateAvailable", later);
        TrackingHelper.TrackShow("update_available_popup", Version);
        await goesOn.Task;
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
