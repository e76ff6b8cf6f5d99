using System.Net.NetworkInformation;
using Tolva2.Sdk;

namespace Tolva2.Ui;

/// <summary>Blocks the game with a message while the player is offline. The shipped configuration turns this off.</summary>
[UnusedInGame(nameof(PopupOpenClose), Reason = "the controller pauses the game by itself")]
public sealed class FlightModeController : Component, IService
{
    const float OnlineCheckSeconds = 3;
    const float OfflineCheckSeconds = 1;

    Action? _onReconnected;
    Coroutine? _connectionMonitor;
    SceneObject? _popup;

    /// <summary>Raised with true when the message about the missing network opens, and with false when it closes.</summary>
    public event Action<bool>? PopupOpenClose;

    /// <summary>Returns whether there is a network. Tests and the debug menu replace this function.</summary>
    public static Func<bool> IsNetworkAvailable { get; set; } =
        NetworkInterface.GetIsNetworkAvailable;

    public bool IsPopupOpen => _popup.IsAlive();

    static FlightModeConfig Config => FeatureManager.Configuration.PlaneModeBlocker.Config;

    static bool GameRequiresNetwork =>
        Config is { FlightModeEnabled: true, InGamePopupEnabled: true }
        && AnalyticsHelper.GetGameCount() >= Config.AllowedGames;

    /// <summary>Calls onStart. If a required network is missing, shows a message and returns false instead.</summary>
    public bool TryStartGame(Action? onStart)
    {
        if (GameRequiresNetwork && !IsNetworkAvailable())
        {
            BlockGame();
            return false;
        }
        onStart?.Invoke();
        return true;
    }

    /// <summary>
    /// Checks the network regularly from now on. The callback runs when the message about a missing network closes, and replaces
    /// the callback of an earlier call.
    /// </summary>
    public void RegisterToInGameDisconnection(Action? onReconnected = null)
    {
        if (!GameRequiresNetwork)
            return;
        _onReconnected = onReconnected;
        StartConnectionMonitor();
    }

    public void UnregisterFromInGameDisconnection()
    {
        _connectionMonitor?.Stop();
        _onReconnected = null;
        UnblockGame();
    }

    /// <summary>Called by "Try again". Closes the message, which soon returns if there is still no network.</summary>
    public void OnClickClose()
    {
        UnblockGame();
        _connectionMonitor?.Stop();
        _connectionMonitor = StartRoutine(MonitorConnection());
    }

    void StartConnectionMonitor()
    {
        if (_connectionMonitor is not { IsOver: false })
            _connectionMonitor = StartRoutine(MonitorConnection());
    }

    /// <summary>Shows the message only after two failed checks in a row, because a single failure may be a glitch.</summary>
    IEnumerator<Wait> MonitorConnection()
    {
        var wasOnline = true;
        while (true)
        {
            var isOnline = IsNetworkAvailable();
            if (isOnline)
                UnblockGame();
            else if (!wasOnline)
                BlockGame();
            yield return Wait.Seconds(
                isOnline || wasOnline ? OnlineCheckSeconds : OfflineCheckSeconds,
                TimeSource.Unscaled
            );
            wasOnline = isOnline;
        }
    }

    void BlockGame()
    {
        if (IsPopupOpen)
            return;
        ShowPopup();
        Clock.PauseUntilReleased(this);
        SetViewsBlocked(true);
        Safely.Raise(PopupOpenClose, true);
        // The monitor closes the message when the network is back. It starts one frame later, so that the caller can register its
        // callback first.
        DelayedCall.NextFrame(StartConnectionMonitor, owner: this);
    }

    void UnblockGame()
    {
        if (!IsPopupOpen)
            return;
        _popup?.Destroy();
        Clock.ReleasePause(this);
        SetViewsBlocked(false);
        Safely.Raise(PopupOpenClose, false);
        _onReconnected?.Invoke();
    }

    /// <summary>Sets whether keys ignore all views behind the message. While the game loads, there are no views yet.</summary>
    static void SetViewsBlocked(bool isBlocked) =>
        ServiceController.TryGet<UIController>()?.HasBlockingMessage = isBlocked;

    void ShowPopup()
    {
        _popup = BlockingMessage.Show(
            Object,
            "NoConnection",
            ("TryAgain", OnClickClose),
            ("Quit", App.Quit),
            looksNative: FeatureManager.Configuration.FlightModeNativePopup.IsEnabled
        );
        TrackingHelper.TrackShow("plane_mode_blocker");
    }
}
