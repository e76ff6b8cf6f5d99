using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>Shows every skin that was unlocked: at once, or when the player is home again.</summary>
public sealed class SkinNotificationController : IService
{
    readonly CachedService<UIController> _ui = new();
    readonly Queue<SkinModel> _waiting = new();

    Action? _closed;

    public void NotifySkinUnlocked(SkinModel skin, bool forceShowNotification)
    {
        _waiting.Enqueue(skin);
        if (forceShowNotification)
            CheckAndShow();
    }

    /// <param name="onNotificationClosed">Called once, also where the skin can only be shown later.</param>
    public void ShowSkinUnlockedPopup(SkinModel skin, Action? onNotificationClosed)
    {
        _closed += onNotificationClosed;
        NotifySkinUnlocked(skin, forceShowNotification: true);
    }

    /// <summary>Answers whether there was anything to show.</summary>
    public bool CheckAndShow()
    {
        if (_waiting.Count == 0)
            return false;
        // An open popup takes what has come since.
        if (_ui.Get().CurrentPopup is SkinUnlockedPopupView open)
            open.ShowWaiting();
        else if (_ui.Get().OpenPopup<SkinUnlockedPopupView>() is { } popup)
            popup.Show(_waiting);
        else
            Finish();
        return true;
    }

    /// <summary>Nobody waits any longer, whatever made the popup go.</summary>
    internal void Finish()
    {
        var closed = _closed;
        _closed = null;
        Safely.Run(closed, "What follows a new skin");
    }
}
