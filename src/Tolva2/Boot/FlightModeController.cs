using Tolva2.Sdk;

namespace Tolva2.Boot;

/// <summary>Keeps a game that needs the network from starting without it. As shipped, ours needs none.</summary>
public sealed class FlightModeController : Component, IService
{
    const float OnlineCheck = 3;
    const float OfflineCheck = 1;

    Action? _onDisconnected;
    Action? _onReconnected;
    Routine? _tracker;
    SceneObject? _popup;

    /// <summary>The message that holds the game was opened (true) or closed.</summary>
    public event Action<bool>? PopupOpenClose;

    /// <summary>Whether there is a network; trials take it away.</summary>
    public Func<bool> IsReachable { get; set; } = () => true;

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
            SetPopup(true);
            return false;
        }
        onStart?.Invoke();
        return true;
    }

    /// <summary>One pair of calls at a time; the last one counts.</summary>
    public void RegisterToInGameDisconnection(Action? onDisconnected, Action? onReconnected)
    {
        if (!IsGuarding)
            return;
        (_onDisconnected, _onReconnected) = (onDisconnected, onReconnected);
        if (_tracker is not { IsOver: false })
            _tracker = StartRoutine(Track());
    }

    public void UnregisterFromInGameDisconnection()
    {
        SetPopup(false);
        _tracker?.Stop();
        (_onDisconnected, _onReconnected) = (null, null);
    }

    /// <summary>The button of the message: try again.</summary>
    public void OnClickClose()
    {
        SetPopup(false);
        _onReconnected?.Invoke();
    }

    IEnumerator<Wait> Track()
    {
        while (true)
        {
            var isOnline = IsReachable();
            if (isOnline == IsPopupOpen)
            {
                SetPopup(!isOnline);
                (isOnline ? _onReconnected : _onDisconnected)?.Invoke();
            }
            yield return Wait.Seconds(isOnline ? OnlineCheck : OfflineCheck, Pace.Unscaled);
        }
    }

    void SetPopup(bool isOpen)
    {
        if (IsPopupOpen == isOpen)
            return;
        if (isOpen)
            ShowPopup();
        else
            _popup?.Destroy();
        Safely.Raise(PopupOpenClose, isOpen, nameof(PopupOpenClose));
    }

    void ShowPopup()
    {
        _popup = HoldingMessage.Show(
            Object,
            "NoConnection",
            ("TryAgain", OnClickClose),
            ("Quit", App.Quit)
        );
        TrackingHelper.TrackShow("plane_mode_blocker");
    }
}
