using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>Shows a popup for each skin that the player unlocks, at once or on the next home screen.</summary>
public sealed class SkinNotificationController : IHomeScreenInterrupter
{
    readonly CachedService<UIController> _ui = new();
    readonly Queue<SkinModel> _pendingSkins = new();

    Action? _onClosed;

    /// <summary>
    /// Raised when the popup has revealed a skin. The element marks the place for a text about earned experience.
    /// </summary>
    public event Action<SkinModel, Element>? SkinRevealed;

    /// <summary>Shows the popup for a new skin now or later.</summary>
    /// <param name="forceShowNotification">Whether to open the popup at once, instead of on the next home screen.</param>
    public void NotifySkinUnlocked(SkinModel skin, bool forceShowNotification)
    {
        if (forceShowNotification)
            Show(skin);
        else
            _pendingSkins.Enqueue(skin);
    }

    /// <summary>Shows the popup for a new skin at once.</summary>
    /// <param name="onNotificationClosed">Called once when the popup has closed, or at once if the popup cannot open now.</param>
    public void ShowSkinUnlockedPopup(SkinModel skin, Action? onNotificationClosed)
    {
        _onClosed += onNotificationClosed;
        Show(skin);
    }

    /// <summary>Opens the popup if new skins are waiting for it. Returns false if there are none.</summary>
    public bool CheckAndShow()
    {
        if (!_pendingSkins.TryDequeue(out var skin))
            return false;
        Show(skin);
        return true;
    }

    internal void RaiseSkinRevealed(SkinModel skin, Element xpTextAnchor) =>
        Safely.Raise(SkinRevealed, skin, xpTextAnchor);

    void Show(SkinModel skin)
    {
        if (_ui.Get().CurrentPopup is SkinUnlockedPopupView)
            _pendingSkins.Enqueue(skin);
        else if (_ui.Get().OpenPopup<SkinUnlockedPopupView>() is { } popup)
            popup.Show(skin, _pendingSkins);
        else
        {
            _pendingSkins.Enqueue(skin);
            RunClosedCallbacks();
        }
    }

    /// <summary>Calls the callbacks that wait for the popup to close.</summary>
    internal void RunClosedCallbacks()
    {
        var closed = _onClosed;
        _onClosed = null;
        Safely.Run(closed, "The callback after the popup for a new skin");
    }
}
