using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>
/// Tells the player at home when nothing can be saved any more, when it works again, and where a saved state lies that the game
/// did not begin with.
/// </summary>
public sealed class SavingController : IHomeScreenChecker, IDisposable
{
    readonly CachedService<UIController> _ui = new();
    bool _isTold;
    bool _isToldOfOther;

    public void OnServiceInitialize() =>
        Preferences.SaveStatusChanged += EventBus.FireHomeGreetingWanted;

    public void Dispose() => Preferences.SaveStatusChanged -= EventBus.FireHomeGreetingWanted;

    public bool CheckAndShow() => TellWhetherSaved() || TellOfOther();

    bool TellWhetherSaved()
    {
        // Nobody else may have anything new to save, and the disk may have room again.
        if (!Preferences.LastWriteSucceeded)
            PreferencesSaver.Save();
        if (Preferences.LastWriteSucceeded != _isTold)
            return false;
        _isTold = !_isTold;
        if (_isTold)
            _ui.Get().OpenPopup<NotSavedPopupView>();
        else
            ServiceController
                .Get<ToastController>()
                .ShowLocalizedToast("SavedAgain", "Your progress is saved again");
        return true;
    }

    bool TellOfOther()
    {
        if (_isToldOfOther || Preferences.QuarantineFolder is null)
            return false;
        _ui.Get().OpenPopup<SaveKeptPopupView>();
        return _isToldOfOther = true;
    }
}
