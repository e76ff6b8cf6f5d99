using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>
/// Tells the player at home when nothing can be saved any more, when it works again, and where a saved state lies that the game
/// did not begin with.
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
        // Nobody else may have anything new to save, and the disk may have room again.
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
