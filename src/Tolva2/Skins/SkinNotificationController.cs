using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>Shows every skin that was unlocked: at once, or when the player is home again.</summary>
public sealed class SkinNotificationController : IHomeScreenChecker
{
    readonly CachedService<UIController> _ui = new();
    readonly Queue<SkinModel> _waiting = new();

    Action? _closed;

    /// <summary>A new skin has left its box. What that brings is told here.</summary>
    public event Action<SkinModel, Element>? Unboxed;

    /// <param name="forceShowNotification">At once, and before those that wait for the home screen.</param>
    public void NotifySkinUnlocked(SkinModel skin, bool forceShowNotification)
    {
        if (forceShowNotification)
            Show(skin);
        else
            _waiting.Enqueue(skin);
    }

    /// <param name="onNotificationClosed">Called once, also where the skin can only be shown later.</param>
    public void ShowSkinUnlockedPopup(SkinModel skin, Action? onNotificationClosed)
    {
        _closed += onNotificationClosed;
        Show(skin);
    }

    /// <summary>Answers whether there was anything to show.</summary>
    public bool CheckAndShow()
    {
        if (!_waiting.TryDequeue(out var skin))
            return false;
        Show(skin);
        return true;
    }

    internal void TellUnboxed(SkinModel skin, Element place) => Safely.Raise(Unboxed, skin, place);

    void Show(SkinModel skin)
    {
        if (_ui.Get().CurrentPopup is SkinUnlockedPopupView open)
        {
            _waiting.Enqueue(skin);
            open.ShowWaiting();
        }
        else if (_ui.Get().OpenPopup<SkinUnlockedPopupView>() is { } popup)
            popup.Show(skin, _waiting);
        else
        {
            _waiting.Enqueue(skin);
            Finish();
        }
    }

    /// <summary>Nobody waits any longer, whatever made the popup go.</summary>
    internal void Finish()
    {
        var closed = _closed;
        _closed = null;
        Safely.Run(closed, "What follows a new skin");
    }
}
