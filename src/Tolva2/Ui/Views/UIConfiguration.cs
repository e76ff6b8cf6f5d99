using Tolva2.ArenaItems;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.LevelEnd;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.WorldUi;
using static Tolva2.Ui.UIViewConfig;
using static Tolva2.Ui.UIViewLayerType;

namespace Tolva2.Ui;

/// <summary>Where a view lies; the first are the lowest.</summary>
public enum UIViewLayerType : byte
{
    None = 0,
    MainScreens = 1,
    Screens = 2,
    EventScreens = 3,
    ScreensOverlay = 4,
    Popups = 5,
    Overlay = 6,
}

/// <summary>One view of the game.</summary>
/// <param name="Address">Where its template is found among the assets.</param>
/// <param name="IsCached">It is kept when it closes. Others are destroyed then and made anew at their next opening.</param>
public sealed record UIViewConfig(
    Type Type,
    string Address,
    Template Template,
    UIViewLayerType Layer,
    UITransition? Transition,
    bool IsCached
)
{
    /// <param name="build">Puts the parts of the view together: what stands where, and who answers.</param>
    public static UIViewConfig Of<T>(
        Func<T, Kit, Element> build,
        UIViewLayerType layer,
        UITransition? transition = null,
        bool isCached = false
    )
        where T : UIView, new()
    {
        var template = new Template(() =>
        {
            var view = Element.New<T>(typeof(T).Name);
            view.Fill(build(view, new Kit()));
            return view.Object;
        });
        return new(typeof(T), $"Views/{typeof(T).Name}", template, layer, transition, isCached);
    }
}

/// <summary>
/// Every view of the game, with its template, its layer, and how it comes and goes. A new one is a class that derives from
/// <see cref="UIScreenView"/> or <see cref="UIPopupView"/>, a template beside it, and a row here.
/// </summary>
public static class UIConfiguration
{
    static readonly UITransition Slide = new UISlideTransition { Duration = 0.3f };
    static readonly UITransition Fade = new UIFadeTransition { Duration = 0.2f };
    static readonly UITransition Pop = new UIPopupTransition
    {
        Duration = 0.3f,
        OutDuration = 0.18f,
    };

    static readonly UITransition Grow = new UITransformTransition
    {
        Duration = 0.3f,
        OutDuration = 0.18f,
    };

    public static readonly UIViewConfig[] Views =
    [
        Of<HomeScreenView>(HomeScreenTemplate.Build, MainScreens, Slide, isCached: true),
        Of<PowerupsScreenView>(PowerupsScreenView.Build, MainScreens, Slide),
        Of<LevelEndScreenView>(
            LevelEndScreenTemplate.Build,
            UIViewLayerType.Screens,
            Fade,
            isCached: true
        ),
        Of<NextCountryPopupView>(NextCountryPopupView.Build, Popups, Pop),
        Of<ChestsPopupView>(ChestsPopupView.Build, Popups, Fade),
        Of<SkinUnlockedPopupView>(SkinUnlockedPopupView.Build, Popups, Fade),
        Of<CountryInstantWinView>(CountryInstantWinView.Build, Popups, Fade),
        Of<ContinentUnlockedView>(CelebrationView.Build, Popups, Fade),
        Of<SettingsPopupViewV2>(SettingsPopupTemplate.Build, Popups, Grow),
        Of<LanguagePopupView>(LanguagePopupTemplate.Build, Popups, Pop),
        Of<NotEnoughPopUpView>(NotEnoughPopUpTemplate.Build, Overlay, Pop),
        Of<ShortBreakView>(ShortBreakView.Build, Overlay, Pop, isCached: true),
        Of<RevivePopupView>(RevivePopupView.Build, Popups, Pop),
        Of<PowerupBreakTimePopupView>(PowerupBreakTimePopupView.Build, Popups, Pop),
        Of<GameScreenView>(GameScreenTemplate.Build, UIViewLayerType.Screens, isCached: true),
    ];
}
