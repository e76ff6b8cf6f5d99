using System.Net.NetworkInformation;
using Tolva2.Sdk;

namespace Tolva2.Ui;

/// <summary>Keeps a game that needs the network from starting without it. As shipped, ours needs none.</summary>
[NotReached(nameof(PopupOpenClose), Reason = "the message holds the game by itself")]
public sealed class FlightModeController : Component, IService
{
    const float OnlineCheck = 3;
    const float OfflineCheck = 1;

    Action? _onReconnected;
    Routine? _tracker;
    SceneObject? _popup;

    /// <summary>The message that holds the game was opened (true) or closed.</summary>
    public event Action<bool>? PopupOpenClose;

    /// <summary>Whether there is a network; trials take it away.</summary>
    public static Func<bool> IsReachable { get; set; } = NetworkInterface.GetIsNetworkAvailable;

    public bool IsPopupOpen => _popup.IsAlive();

    static FlightModeConfig Config => FeatureManager.Configuration.PlaneModeBlocker.Config;

    static bool IsGuarding =>
        Config is { FlightModeEnabled: true, InGamePopupEnabled: true }
        && AnalyticsHelper.GetGameCount() >= Config.AllowedGames;

    /// <summary>Starts the game, or says why not and answers false.</summary>
    public bool TryStartGame(Action? onStart)
    {
        if (IsGuarding && !IsReachable())
        {
            HoldGame();
            return false;
        }
        onStart?.Invoke();
        return true;
    }

    /// <summary>Watches the connection from now on. One call at a time hears that it is back; the last one counts.</summary>
    public void RegisterToInGameDisconnection(Action? onReconnected = null)
    {
        if (!IsGuarding)
            return;
        _onReconnected = onReconnected;
        Watch();
    }

    public void UnregisterFromInGameDisconnection()
    {
        _tracker?.Stop();
        _onReconnected = null;
        ReleaseGame();
    }

    /// <summary>The button of the message: try again. Who is still offline has a moment before it is back.</summary>
    public void OnClickClose()
    {
        ReleaseGame();
        _tracker?.Stop();
        _tracker = StartRoutine(Track());
    }

    void Watch()
    {
        if (_tracker is not { IsOver: false })
            _tracker = StartRoutine(Track());
    }

    /// <summary>One look that finds no network may be chance; the second one counts.</summary>
    IEnumerator<Wait> Track()
    {
        var wasOnline = true;
        while (true)
        {
            var isOnline = IsReachable();
            if (isOnline)
                ReleaseGame();
            else if (!wasOnline)
                HoldGame();
            yield return Wait.Seconds(
                isOnline || wasOnline ? OnlineCheck : OfflineCheck,
                Pace.Unscaled
            );
            wasOnline = isOnline;
        }
    }

    void HoldGame()
    {
        if (IsPopupOpen)
            return;
        ShowPopup();
        Clock.Hold(this);
        Cover(true);
        Safely.Raise(PopupOpenClose, true);
        // The message goes by itself when the connection is back; whoever waits for that has registered by then.
        Call.NextFrame(Watch, owner: this);
    }

    void ReleaseGame()
    {
        if (!IsPopupOpen)
            return;
        _popup?.Destroy();
        Clock.Release(this);
        Cover(false);
        Safely.Raise(PopupOpenClose, false);
        _onReconnected?.Invoke();
    }

    /// <summary>Nothing below the message answers, not to keys either. While the game starts, there is nothing yet.</summary>
    static void Cover(bool isCovered) =>
        ServiceController.TryGet<UIController>()?.IsCovered = isCovered;

    void ShowPopup()
    {
        _popup = HoldingMessage.Show(
            Object,
            "NoConnection",
            ("TryAgain", OnClickClose),
            ("Quit", App.Quit),
            looksNative: FeatureManager.Configuration.FlightModeNativePopup.IsEnabled
        );
        TrackingHelper.TrackShow("plane_mode_blocker");
    }
}
