using System.Net.NetworkInformation;
using Tolva2.Sdk;

namespace Tolva2.Ui;

/// <summary>Keeps a game that needs the network from starting without it. As shipped, ours needs none.</summary>
[UnusedInGame(nameof(PopupOpenClose), Reason = "the message holds the game by itself")]
public sealed class FlightModeController : Component, IService
{
    const float OnlineCheckSeconds = 3;
    const float OfflineCheckSeconds = 1;

    Action? _onReconnected;
    Coroutine? _connectionMonitor;
    SceneObject? _popup;

    /// <summary>The message that holds the game was opened (true) or closed.</summary>
    public event Action<bool>? PopupOpenClose;

    /// <summary>Whether there is a network; trials take it away.</summary>
    public static Func<bool> IsNetworkAvailable { get; set; } =
        NetworkInterface.GetIsNetworkAvailable;

    public bool IsPopupOpen => _popup.IsAlive();

    static FlightModeConfig Config => FeatureManager.Configuration.PlaneModeBlocker.Config;

    static bool GameRequiresNetwork =>
        Config is { FlightModeEnabled: true, InGamePopupEnabled: true }
        && AnalyticsHelper.GetGameCount() >= Config.AllowedGames;

    /// <summary>Starts the game, or says why not and answers false.</summary>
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

    /// <summary>Watches the connection from now on. One call at a time hears that it is back; the last one counts.</summary>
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

    /// <summary>The button of the message: try again. Who is still offline has a moment before it is back.</summary>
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

    /// <summary>One look that finds no network may be chance; the second one counts.</summary>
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
        // The message goes by itself when the connection is back; whoever waits for that has registered by then.
        DelayedCall.NextFrame(StartConnectionMonitor, owner: this);
    }

    void UnblockGame()
    {
        if (!IsPopupOpen)
            return;
        _popup?.Destroy();
        Clock.Release(this);
        SetViewsBlocked(false);
        Safely.Raise(PopupOpenClose, false);
        _onReconnected?.Invoke();
    }

    /// <summary>Nothing below the message answers, not to keys either. While the game starts, there is nothing yet.</summary>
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
