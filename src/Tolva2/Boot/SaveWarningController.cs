using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>
/// Tells the player on the home screen if progress cannot be saved, when saving works again, and if an unusable save was moved to
/// another folder.
/// </summary>
public sealed class SaveWarningController : IHomeScreenInterrupter, IDisposable
{
    readonly CachedService<UIController> _ui = new();
    bool _isFailureShown;
    bool _isMovedSaveShown;

    public void OnServiceInitialize() =>
        Preferences.SaveStatusChanged += EventBus.FireHomeScreenInterruptionPending;

    public void Dispose() =>
        Preferences.SaveStatusChanged -= EventBus.FireHomeScreenInterruptionPending;

    public bool CheckAndShow() => TryShowSaveFailureOrRecovery() || TryShowMovedSave();

    bool TryShowSaveFailureOrRecovery()
    {
        // Try again, because the disk may have free space by now. Otherwise nothing might be saved for a long time.
        if (!Preferences.LastWriteSucceeded)
            PreferencesSaver.Save();
        if (Preferences.LastWriteSucceeded != _isFailureShown)
            return false;
        _isFailureShown = !_isFailureShown;
        if (_isFailureShown)
            _ui.Get().OpenPopup<SaveFailedPopupView>();
        else
            ServiceController
                .Get<ToastController>()
                .ShowLocalizedToast("SavedAgain", "Your progress is saved again");
        return true;
    }

    bool TryShowMovedSave()
    {
        if (_isMovedSaveShown || Preferences.QuarantineFolder is null)
            return false;
        _ui.Get().OpenPopup<SaveMovedPopupView>();
        return _isMovedSaveShown = true;
    }
}
