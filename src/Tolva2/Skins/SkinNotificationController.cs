using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>Shows every skin that was unlocked: at once, or when the player is home again.</summary>
public sealed class SkinNotificationController : IHomeScreenInterrupter
{
    readonly CachedService<UIController> _ui = new();
    readonly Queue<SkinModel> _pendingSkins = new();

    Action? _onClosed;

    /// <summary>A new skin has left its box. What that brings is told here.</summary>
    public event Action<SkinModel, Element>? SkinRevealed;

    /// <param name="forceShowNotification">At once, and before those that wait for the home screen.</param>
    public void NotifySkinUnlocked(SkinModel skin, bool forceShowNotification)
    {
        if (forceShowNotification)
            Show(skin);
        else
            _pendingSkins.Enqueue(skin);
    }

    /// <param name="onNotificationClosed">Called once, also where the skin can only be shown later.</param>
    public void ShowSkinUnlockedPopup(SkinModel skin, Action? onNotificationClosed)
    {
        _onClosed += onNotificationClosed;
        Show(skin);
    }

    /// <summary>Answers whether there was anything to show.</summary>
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
        if (_ui.Get().CurrentPopup is SkinUnlockedPopupView open)
        {
            _pendingSkins.Enqueue(skin);
            open.ShowRemainingSkinCount();
        }
        else if (_ui.Get().OpenPopup<SkinUnlockedPopupView>() is { } popup)
            popup.Show(skin, _pendingSkins);
        else
        {
            _pendingSkins.Enqueue(skin);
            Finish();
        }
    }

    /// <summary>Nobody waits any longer, whatever made the popup go.</summary>
    internal void Finish()
    {
        var closed = _onClosed;
        _onClosed = null;
        Safely.Run(closed, "What follows a new skin");
    }
}
