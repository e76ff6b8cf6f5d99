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

/// <summary>Opens the home screen, and starts a match from there.</summary>
[UnusedInGame(nameof(OnHomeOpened), Reason = "others hear of every screen that opens")]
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
        _skins.TryGet()?.OnSkinSelected += ShowSkinOnHomeScreen;
        Localization.Changed += ReopenScreenInNewLanguage;
    }

    public void Dispose()
    {
        EventBus.SettingsClick -= OpenSettings;
        _skins.TryGet()?.OnSkinSelected -= ShowSkinOnHomeScreen;
        Localization.Changed -= ReopenScreenInNewLanguage;
    }

    /// <summary>Makes the screen and draws its country, each in a frame of its own, so that none is long when it opens.</summary>
    public async Task PrepareHomeScreen()
    {
        if (GetScreen() is not { } screen)
            return;
        screen.SetModel(MakeModel());
        await Wait.NextFrame;
        await screen.CountryView.PreloadPictures();
    }

    /// <summary>Opens the home screen with what is true now. The way in is for those who come from another tab.</summary>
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
        ServiceController.TryGet<LevelProgressController>()?.Hide(instantly: false);
        _ui.Get().OpenScreenSync<HomeScreenView>(transitionParams: transitionParams);
        ServiceController.TryGet<NavBarController>()?.SetGlowColor(Colour.Clear, instant: false);
        Safely.Raise(OnHomeOpened);
    }

    /// <summary>Starts a match, as the button on the home screen does.</summary>
    public void Play() => ServiceController.TryGet<GameplayController>()?.Play();

    /// <summary>Characters bring their own powers. Those who have them begin with more land instead, up to so many matches.</summary>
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

    /// <summary>Starts a match with what the player takes a break for; nothing else can be pressed until that is decided.</summary>
    void Claim(Action<Action, Action> claimOffer)
    {
        // While a full arena makes room for the player, home still stands open.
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
                        // Without a network no match begins, and the player has to press again.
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
        _screen.Opened += static () => ServiceController.TryGet<MainCameraController>()?.Disable();
        _screen.Opened += PreloadSkinPictures;
        if (ServiceController.TryGet<EventButtonsGroupController>() is { } buttons)
            _screen.AddEventButtons(buttons);
        return _screen;
    }

    /// <summary>While the player looks around here, so that a page full of them opens at once.</summary>
    void PreloadSkinPictures()
    {
        var pictures = _skins.Get().AllSkinsIncludingNonPurchasable.Select(skin => skin.Icon);
        _screen!.StartRoutine(Atlas.PredrawPictures(pictures, ItemCard.ItemSize));
    }

    /// <summary>A skin that is put on while the home screen is open is seen there at once.</summary>
    void ShowSkinOnHomeScreen(SkinModel skin)
    {
        if (_ui.Get().CurrentScreen is HomeScreenView screen)
            screen.SetSkin(skin);
    }

    /// <summary>Whoever has something at home writes it when that opens.</summary>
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
