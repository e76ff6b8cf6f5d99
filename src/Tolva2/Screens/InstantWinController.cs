using Tolva2.Journey;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>Shows full-screen celebrations. They close by themselves after a few seconds, and then the game continues.</summary>
public sealed class InstantWinController : IService
{
    const float Seconds = 4;

    readonly CachedService<UIController> _ui = new();
    readonly CachedService<WorldJourneyAdapter> _world = new();

    /// <summary>Celebrates that the player owns the whole arena.</summary>
    /// <param name="onCompleteAnim">Called once, when the celebration ends or the player skips it.</param>
    public void ShowCountryInstantWin(Action onCompleteAnim)
    {
        var country = _world.Get().CurrentPlayerPlayingCountry;
        Show<CountryInstantWinView>(
            LocalizationManager.GetTranslation("InstantWin"),
            wonLand: null,
            country is null ? [] : [country],
            onCompleteAnim
        );
    }

    public void ShowContinentUnlocked(
        WorldV3ContinentModel continent,
        Action? onCompleteAnim = null
    )
    {
        LocalizationParametersController.SetParameter("CONTINENT", continent.Title);
        Show<ContinentUnlockedView>(
            LocalizationManager.GetTranslation("ContinentUnlocked"),
            ContinentIsland.Make(continent),
            [],
            onCompleteAnim
        );
    }

    public void ShowWorldCompleted(Action? onCompleteAnim = null) =>
        Show<WorldCompletedView>(
            LocalizationManager.GetTranslation("Journey/tj_world_completed"),
            GlobeIsland.Make(Skin),
            WorldAssets.Countries,
            onCompleteAnim
        );

    static SkinModel Skin => ServiceController.Get<SkinController>().GetCurrentSkin();

    void Show<T>(
        string message,
        VictoryGround? wonLand,
        IReadOnlyList<WorldV3CountryModel> wonCountries,
        Action? onComplete
    )
        where T : CelebrationView
    {
        var isOver = false;
        var popup = _ui.Get().OpenPopup<T>();
        popup?.Show(message, Complete, wonLand, wonCountries);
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
