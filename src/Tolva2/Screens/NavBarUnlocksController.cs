using System.Globalization;
using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>Opens the tabs of the nav bar as the player gets on, and says what is missing when a locked one is pressed.</summary>
public sealed class NavBarUnlocksController : IService, IDisposable
{
    readonly CachedService<NavBarController> _navBar = new();
    readonly CachedService<UIController> _ui = new();

    static FeatureConfiguration Features => FeatureManager.Configuration;

    static int GamesPlayed => AnalyticsHelper.GetGameCount();

    static int ShopAppearance => Features.IAPStore.Config.FirstTimeAppearance;
    static int SkinsAppearance => Features.SkinShop.Config.FirstTimeAppearance;
    static int PowerUpsAppearance => Features.PowerUps.Config.FirstTimeAppearance;
    static int MissionsAppearance => Features.WeeklyMissions.Config.FirstTimeAppearance;

    public void OnServiceInitialize()
    {
        EventBus.GameFinishedAllModes += OnGameFinished;
        UpdateNavBar(GameMode.Default);
        OnLocked<ShopScreenView>(() => ShowMissingGames(ShopAppearance));
        OnLocked<CharactersShopScreenView>(() => ShowMissingGames(ShopAppearance));
        OnLocked<PowerupsScreenView>(() => ShowMissingGames(PowerUpsAppearance));
        OnLocked<WorldScreenView>(ShowMissingCountry);
        OnLocked<JourneyScreenView>(ShowMissingCountry);
        OnLocked<SkinsScreenView>(ShowMissingSkins);
        OnLocked<CharacterSelectionScreenView>(ShowMissingSkins);
        OnLocked<MissionsScreenView>(() =>
        {
            if (Features.SeasonPass.Config.IsEnabled)
                ShowComingSoon();
            else
                ShowMissingGames(MissionsAppearance);
        });
    }

    public void Dispose() => EventBus.GameFinishedAllModes -= OnGameFinished;

    void OnGameFinished(GameMode gameMode)
    {
        UpdateNavBar(gameMode);
        if (GamesPlayed == PowerUpsAppearance)
            CallTo<PowerupsScreenView>();
    }

    /// <summary>A tab that has just opened moves and is marked as new until the player was there.</summary>
    void CallTo<T>()
        where T : UIScreenView
    {
        if (!_ui.Get().Has(typeof(T)))
            return;
        _navBar.Get().SetClaimableState<T>(true);
        _navBar.Get().SetSecondaryNotificationActive<T>(active: true, isNew: true);
    }

    public void UpdateNavBar(GameMode gameMode)
    {
        var navBar = _navBar.Get();
        navBar.SetUnlockedState<ShopScreenView>(GamesPlayed >= ShopAppearance);
        navBar.SetUnlockedState<CharactersShopScreenView>(GamesPlayed >= ShopAppearance);
        navBar.SetUnlockedState<PowerupsScreenView>(GamesPlayed >= PowerUpsAppearance);
        navBar.SetUnlockedState<SkinsScreenView>(GamesPlayed >= SkinsAppearance);
        navBar.SetUnlockedState<WorldScreenView>(OwnsCountry);
        navBar.SetUnlockedState<CharacterSelectionScreenView>(HasCharacters);
        navBar.SetUnlockedState<MissionsScreenView>(
            Features.WeeklyMissions.IsEnabled && !Features.SeasonPass.Config.IsEnabled
        );
    }

    static bool OwnsCountry =>
        ServiceController.TryGet<WorldSimulationController>()
            is { LocalPlayer.Countries.Count: > 0 };

    static bool HasCharacters =>
        ServiceController.TryGet<SkinController>() is { HasAnyUnlockedSkin: true }
        || ServiceController.TryGet<CharactersManager>() is { CanShowPowers: true };

    /// <summary>Nobody is told to work for a screen that is not there yet.</summary>
    void OnLocked<T>(Action explain)
        where T : UIScreenView =>
        _navBar
            .Get()
            .AddLockedClickCallback<T>(() =>
            {
                if (_ui.Get().Has(typeof(T)))
                    explain();
                else
                    ShowComingSoon();
            });

    static void ShowMissingGames(int appearance)
    {
        LocalizationParametersController.SetParameter(
            "NAV_FTA_REQUIREMENT",
            Math.Max(1, appearance - GamesPlayed).ToString(CultureInfo.InvariantCulture)
        );
        Toast("NavBarLockedDesc_FTA", "Play more games to unlock");
    }

    static void ShowMissingSkins()
    {
        if (Features.CharacterPowers.IsEnabled)
            Toast("CharacterPowers/cp_navbar_toast", "Play more to unlock");
        else
            ShowMissingGames(SkinsAppearance);
    }

    static void ShowMissingCountry() =>
        Toast("NavBarLockedDesc_Country", "Complete a country to unlock");

    static void ShowComingSoon() => Toast("ComingSoon", "Coming Soon");

    static void Toast(string term, string fallback) =>
        ServiceController.Get<ToastController>()?.ShowLocalizedToast(term, fallback);
}
