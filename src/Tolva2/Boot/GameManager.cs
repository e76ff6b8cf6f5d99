using Tolva2.ArenaItems;
using Tolva2.CharacterUi;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Missions;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>Leads from one part of the game to another.</summary>
public sealed class GameManager : IService, IDisposable
{
    const int FullRate = 60;
    const int CappedRate = 30;
    const float RoughStep = 0.035f;

    readonly CachedService<UIController> _ui = new();

    static GameplayConfig Config => FeatureManager.Configuration.Gameplay.Config;

    public void OnServiceInitialize()
    {
        ServiceController.Get<NavBarController>()!.Navigate += OnNavigateScreen;
        EventBus.GameStartedAllModes += OnGameStarted;
        EventBus.GameFinishedAllModes += OnGameFinished;
        ServiceController
            .Get<FlightModeController>()!
            .RegisterToInGameDisconnection(() => Clock.Hold(this), () => Clock.Release(this));
        SetTargetFrameRate(isGameplayActive: false);
        ZandorHalvex.OnGameInteractable();
    }

    public void Dispose()
    {
        Clock.Release(this);
        EventBus.GameStartedAllModes -= OnGameStarted;
        EventBus.GameFinishedAllModes -= OnGameFinished;
        if (ServiceController.TryGet<NavBarController>() is { } navBar)
            navBar.Navigate -= OnNavigateScreen;
    }

    void OnGameStarted(GameMode gameMode) => SetTargetFrameRate(isGameplayActive: true);

    void OnGameFinished(GameMode gameMode) => SetTargetFrameRate(isGameplayActive: false);

    static void SetTargetFrameRate(bool isGameplayActive)
    {
        var isCapped = Config.CapFPS || (Config.UICapFPS && !isGameplayActive);
        Clock.FrameCap = isCapped ? CappedRate : FullRate;
        Clock.Step = Config.SmoothTimestep ? 1f / Clock.FrameCap : RoughStep;
    }

    /// <summary>The player chose a tab.</summary>
    void OnNavigateScreen(string? previousName, string newName, UISlideTransitionParams way)
    {
        switch (newName)
        {
            case "Home":
                ServiceController.Get<HomeController>()!.Open(way);
                break;
            case "Shop" when FeatureManager.Configuration.CharacterPowers.IsEnabled:
                Open<CharactersShopScreenView>(way);
                break;
            case "Shop":
                Open<ShopScreenView>(way);
                break;
            case "Skins":
                Open<SkinsScreenView>(way);
                break;
            case "PowerUps":
                Open<PowerupsScreenView>(way);
                break;
            case "Missions":
                Open<MissionsScreenView>(way);
                break;
            case "Heroes":
                Open<CharacterSelectionScreenView>(way);
                break;
            case "World" when JourneyController.IsEnabled:
                way.HideJourneyImmediately = true;
                Open<JourneyScreenView>(way);
                break;
            case "World":
                Open<WorldScreenView>(way);
                break;
            default:
                throw new NotSupportedException($"Nobody knows the way to '{newName}'");
        }
    }

    void Open<T>(UISlideTransitionParams way)
        where T : UIScreenView => _ui.Get().OpenScreenSync<T>(transitionParams: way);
}
