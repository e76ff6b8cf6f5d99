using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>Shows full-screen celebrations. They close by themselves after a few seconds, and then the game continues.</summary>
public sealed class InstantWinController : IService
{
    const float Seconds = 4;

    readonly CachedService<UIController> _ui = new();

    /// <summary>Celebrates that the player owns the whole arena.</summary>
    /// <param name="onCompleteAnim">Called once, when the celebration ends or the player skips it.</param>
    public void ShowCountryInstantWin(Action onCompleteAnim) =>
        Show<CountryInstantWinView>(
            LocalizationManager.GetTranslation("InstantWin"),
            onCompleteAnim
        );

    public void ShowContinentUnlocked(
        WorldV3ContinentModel continent,
        Action? onCompleteAnim = null
    )
    {
        LocalizationParametersController.SetParameter("CONTINENT", continent.Title);
        Show<ContinentUnlockedView>(
            LocalizationManager.GetTranslation("ContinentUnlocked"),
            onCompleteAnim
        );
    }

    public void ShowWorldCompleted(Action? onCompleteAnim = null) =>
        Show<WorldCompletedView>(
            LocalizationManager.GetTranslation("Journey/tj_world_completed"),
            onCompleteAnim
        );

    void Show<T>(string message, Action? onComplete)
        where T : CelebrationView
    {
        var isOver = false;
        var popup = _ui.Get().OpenPopup<T>();
        popup?.Show(message, Complete);
        if (popup is null)
            Complete();
        else
            DelayedCall.After(Seconds, Complete, TimeSource.Unscaled, owner: _ui.Get());

        void Complete()
        {
            if (isOver)
                return;
            isOver = true;
            _ui.Get().ClosePopup(popup, notifyPopupClosed: true, useTransition: true);
            onComplete?.Invoke();
        }
    }
}
