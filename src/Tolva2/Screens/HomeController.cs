using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Calendar;
using Tolva2.Journey;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>Opens the home screen and handles its buttons, for example to start a match.</summary>
[UnusedInGame(nameof(OnHomeOpened), Reason = "other code uses UIController.ScreenOpened instead")]
public sealed class HomeController : IService, IDisposable
{
    readonly CachedService<UIController> _ui = new();
    readonly CachedService<WorldJourneyAdapter> _world = new();
    readonly CachedService<SkinController> _skins = new();

    HomeScreenView? _screen;

    public event Action? OnHomeOpened;

    static PowerupController PowerUps => ServiceController.Get<PowerupController>();

    public void OnServiceInitialize()
    {
        EventBus.SettingsClick += OpenSettings;
        _skins.Get().OnSkinSelected += ShowSkinOnHomeScreen;
        Localization.Changed += ReopenScreenInNewLanguage;
    }

    public void Dispose()
    {
        EventBus.SettingsClick -= OpenSettings;
        _skins.TryGet()?.OnSkinSelected -= ShowSkinOnHomeScreen;
        Localization.Changed -= ReopenScreenInNewLanguage;
    }

    /// <summary>
    /// Creates the home screen and draws its pictures in advance. This takes several frames, so that no single frame is slow when
    /// the screen opens.
    /// </summary>
    public async Task PrepareHomeScreen()
    {
        if (GetScreen() is not { } screen)
            return;
        screen.SetModel(MakeModel());
        await Wait.NextFrame;
        await screen.CountryView.PreloadPictures();
    }

    /// <summary>Updates and opens the home screen. Pass transitionParams if the player comes from another tab.</summary>
    public void Open(UITransitionParams? transitionParams = null)
    {
        if (!ServiceController.IsRegistered(ServiceControllerIds.SceneGameplay))
        {
            Log.Error(
                $"Attempted to open Home while Gameplay service controller is not registered.\r\n{ServiceController.GetStatusDebugString()}"
            );
            return;
        }
        if (GetScreen() is not { } screen)
            return;
        screen.SetModel(MakeModel());
        ServiceController.Get<LevelProgressController>().Hide(instantly: false);
        _ui.Get().OpenScreenSync<HomeScreenView>(transitionParams: transitionParams);
        Safely.Raise(OnHomeOpened);
    }

    /// <summary>Starts a match, like the Play button on the home screen.</summary>
    public void Play() => ServiceController.Get<GameplayController>().Play();

    /// <summary>
    /// Returns which advantage the home screen offers for the next match. If heroes are enabled, no power-up is offered, because
    /// heroes have powers of their own.
    /// </summary>
    public static HomeModel.RvTypes GetRvType()
    {
        var features = FeatureManager.Configuration;
        if (!features.CharacterPowers.IsEnabled)
            return features.PowerUps.IsEnabled
                ? HomeModel.RvTypes.StartPowerup
                : HomeModel.RvTypes.StartBigger;
        var lastMatch = features.PowerUps.Config.ForceHideStartBiggerAfter;
        return lastMatch < 0 || AnalyticsHelper.GetGameCount() < lastMatch
            ? HomeModel.RvTypes.StartBigger
            : HomeModel.RvTypes.None;
    }

    /// <summary>
    /// Claims an advantage and then starts a match. Nothing else can be clicked until the advantage is claimed or declined.
    /// </summary>
    void Claim(Action<Action, Action> claimOffer)
    {
        // A match may have started already: the home screen stays open until the arena is ready.
        if (IGameModeController.Current is { IsInGame: true })
            return;
        ServiceController
            .Get<FlightModeController>()
            .TryStartGame(() =>
            {
                _screen?.SetBlockerEnabled(true);
                Feedback.Play(HapticGroups.UiCtaClick);
                claimOffer(
                    () =>
                    {
                        // Unblock the screen first. If a required network is missing, no match starts, and the player must be
                        // able to retry.
                        UnblockScreen();
                        Play();
                    },
                    UnblockScreen
                );
            });
    }

    void UnblockScreen() => _screen?.SetBlockerEnabled(false);

    HomeScreenView? GetScreen()
    {
        if (_screen.IsAlive() || (_screen = _ui.Get().GetScreenSync<HomeScreenView>()) is null)
            return _screen;
        _screen.PlayClick += Play;
        _screen.MatchStartOffer.UseStartBigger += () => Claim(PowerUps.StartBigger);
        _screen.MatchStartOffer.UseStartPowerup += type =>
            Claim((claimed, cancelled) => PowerUps.ClaimStartPowerup(type, claimed, cancelled));
        _screen.Opened += static () => ServiceController.Get<MainCameraController>().Disable();
        _screen.Opened += PreloadSkinPictures;
        _screen.AddEventButtons(ServiceController.Get<EventButtonsGroupController>());
        return _screen;
    }

    /// <summary>Draws the pictures of all skins while the home screen is open, so that the skins screen opens quickly.</summary>
    void PreloadSkinPictures()
    {
        var pictures = _skins.Get().AllSkinsIncludingNonPurchasable.Select(skin => skin.Icon);
        _screen!.StartRoutine(Atlas.PredrawPictures(pictures, ItemCard.ItemSize));
    }

    /// <summary>Updates the home screen if the player's skin changes while it is open.</summary>
    void ShowSkinOnHomeScreen(SkinModel skin)
    {
        if (_ui.Get().CurrentScreen is HomeScreenView screen)
            screen.SetSkin(skin);
    }

    /// <summary>Reopens the home screen, because some texts on it are written only when it opens.</summary>
    void ReopenScreenInNewLanguage()
    {
        if (_ui.Get().CurrentScreen is not HomeScreenView)
            return;
        _ui.Get().Clear();
        Open();
    }

    HomeModel MakeModel()
    {
        var world = _world.Get();
        var skin = _skins.Get().GetCurrentSkin();
        return world.IsRoundArena
            ? new(null, 1, skin, GetRvType())
            : new(
                world.CurrentPlayerPlayingCountry,
                world.ProgressInt / (float)WorldDataModel.FullProgress,
                skin,
                GetRvType()
            );
    }

    void OpenSettings()
    {
        _ui.Get().OpenPopup<SettingsPopupViewV2>();
        TrackingHelper.TrackClick("settings_button");
    }
}
