using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>Tells the player at home when nothing can be saved any more, and when it works again.</summary>
public sealed class SavingController : IHomeScreenChecker, IDisposable
{
    bool _isTold;

    public void OnServiceInitialize() => Preferences.KeptChanged += EventBus.FireHomeGreetingWanted;

    public void Dispose() => Preferences.KeptChanged -= EventBus.FireHomeGreetingWanted;

    public bool CheckAndShow()
    {
        // Nobody else may have anything new to save, and the disk may have room again.
        if (!Preferences.AreKept)
            PreferencesSaver.Save();
        if (Preferences.AreKept != _isTold)
            return false;
        _isTold = !_isTold;
        if (_isTold)
            ServiceController.Get<UIController>().OpenPopup<NotSavedPopupView>();
        else
            ServiceController
                .Get<ToastController>()
                .ShowLocalizedToast("SavedAgain", "Your progress is saved again");
        return true;
    }
}
