using System.Globalization;
using Tolva2.ArenaItems;
using Tolva2.CharacterUi;
using Tolva2.Journey;
using Tolva2.JourneyUi;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Shop;
using Tolva2.Ui;
using Tolva2.Wardrobe;
using Tolva2.WeeklyMissions;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Boot;

/// <summary>The tabs of the nav bar at the bottom of the screen, from left to right.</summary>
public static class NavBarTabs
{
    public static readonly NavSet[] All =
    [
        NavSet.Make<ShopScreenView>("Shop", Icons.Coin) with
        {
            IsShown = () => !AreCharacterPowersEnabled,
            Lock = MakeMatchCountLock(() => Features.IAPStore.Config.FirstTimeAppearance),
        },
        NavSet.Make<CharactersShopScreenView>("Shop", Icons.Coin) with
        {
            IsShown = () => AreCharacterPowersEnabled,
            Lock = MakeMatchCountLock(() => Features.IAPStore.Config.FirstTimeAppearance),
        },
        NavSet.Make<SkinsScreenView>("Skins", Icons.Cube("#FF7AC3")) with
        {
            IsShown = () => ShowsSkinsAndPowerUpsTabs,
            Lock = MakeMatchCountLock(() => Features.SkinShop.Config.FirstTimeAppearance),
            IsMarkedNewWhenUnlocked = true,
        },
        NavSet.Make<CharacterSelectionScreenView>("Heroes", Icons.Crown) with
        {
            IsShown = () => AreCharacterPowersEnabled,
            Lock = new(
                () => CharacterUiController.IsCharacterCollectionAvailable,
                () => ShowToast("CharacterPowers/cp_navbar_toast", "Play more to unlock")
            ),
        },
        new("Home", typeof(HomeScreenView), Island, OpenHomeScreen),
        NavSet.Make<PowerupsScreenView>("PowerUps", BoltIcon) with
        {
            IsShown = () => ShowsSkinsAndPowerUpsTabs,
            Lock = MakeMatchCountLock(() => Features.PowerUps.Config.FirstTimeAppearance),
            IsMarkedNewWhenUnlocked = true,
        },
        NavSet.Make<MissionsScreenView>("Missions", Target) with
        {
            IsShown = () => AreCharacterPowersEnabled && Features.AreWeeklyMissionsEnabled,
            Lock = new(
                () => Features.WeeklyMissions.IsEnabled,
                () => ShowMatchesNeededToast(Features.WeeklyMissions.Config.FirstTimeAppearance)
            ),
        },
        new("World", typeof(WorldScreenView), Icons.Globe, OpenWorldMap)
        {
            IsShown = () => !JourneyController.IsEnabled,
            Lock = LockUntilFirstCountry,
        },
        new("World", typeof(JourneyScreenView), Icons.Globe, OpenJourneyMap)
        {
            IsShown = () => JourneyController.IsEnabled,
            Lock = LockUntilFirstCountry,
        },
    ];

    static FeatureConfiguration Features => FeatureManager.Configuration;

    /// <summary>Whether heroes with powers are enabled. Their screens then replace some other tabs.</summary>
    static bool AreCharacterPowersEnabled => Features.CharacterPowers.IsEnabled;

    static bool ShowsSkinsAndPowerUpsTabs =>
        !AreCharacterPowersEnabled || Features.NavBar.Config.KeepClassicTabs;

    static NavLock LockUntilFirstCountry =>
        new(
            () => ServiceController.Get<WorldJourneyAdapter>().OwnedCountryCount > 0,
            () => ShowToast("NavBarLockedDesc_Country", "Complete a country to unlock")
        );

    static Picture BoltIcon => Picture.GetOrMake("Icon Bolt", 100, 100, drawing =>
        {
            var bolt = Shape.Parse("M 58 6 L 20 56 H 45 L 36 94 L 80 40 H 53 Z");
            drawing.Stroke(bolt, "#D98A00", 10);
            drawing.Fill(bolt, Palette.Gold);
        });

    /// <summary>A small island with a flag.</summary>
    static Picture Island => Picture.GetOrMake("Icon Island", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Ellipse(50, 74, 50, 22), "#1E8FD0");
            drawing.Fill(Shape.Ellipse(50, 71, 50, 22), "#7FDCF7");
            drawing.Fill(Shape.Ellipse(50, 68, 41, 16), "#C98B45");
            drawing.Fill(Shape.Ellipse(50, 62, 41, 16), "#FFE0A0");
            drawing.Fill(
                Shape.Parse("M 16 60 Q 22 38 48 38 Q 78 38 84 60 Q 50 76 16 60 Z"),
                "#4CC76B"
            );
            drawing.Fill(Shape.Ellipse(40, 48, 14, 6), Colour.White.WithAlpha(0.3f));
            drawing.Fill(Shape.Box(47, 2, 7, 50, 3.5f), "#8A5A2E");
            var flag = Shape.Parse("M 54 4 L 90 16 L 54 30 Z");
            drawing.Stroke(flag, Palette.Danger.Darker(0.35f), 6);
            drawing.Fill(flag, Palette.Danger);
        });

    static Picture Target => Picture.GetOrMake("Icon Target", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Circle(50, 54, 42), Palette.Danger.Darker());
            drawing.Fill(Shape.Circle(50, 50, 42), Palette.Danger);
            drawing.Fill(Shape.Circle(50, 50, 28), Colour.White);
            drawing.Fill(Shape.Circle(50, 50, 14), Palette.Danger);
        });

    static NavLock MakeMatchCountLock(Func<int> getUnlockMatchCount) =>
        new(
            () => AnalyticsHelper.GetGameCount() >= getUnlockMatchCount(),
            () => ShowMatchesNeededToast(getUnlockMatchCount())
        );

    static void ShowMatchesNeededToast(int unlockMatchCount)
    {
        LocalizationParametersController.SetParameter(
            "NAV_FTA_REQUIREMENT",
            Math.Max(1, unlockMatchCount - AnalyticsHelper.GetGameCount())
                .ToString(CultureInfo.InvariantCulture)
        );
        ShowToast("NavBarLockedDesc_FTA", "Play more games to unlock");
    }

    static void OpenHomeScreen(UISlideTransitionParams? transition) =>
        ServiceController.Get<HomeController>().Open(transition);

    static void OpenWorldMap(UISlideTransitionParams? transition) =>
        ServiceController.Get<WorldController>().Open(new() { UITransitionParams = transition });

    static void OpenJourneyMap(UISlideTransitionParams? transition) =>
        ServiceController.Get<JourneyUiController>().OpenMap(transition);

    static void ShowToast(string translationKey, string fallback) =>
        ServiceController.Get<ToastController>().ShowLocalizedToast(translationKey, fallback);
}
