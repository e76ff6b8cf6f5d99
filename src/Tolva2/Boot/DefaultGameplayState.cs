using Tolva2.Debugging;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Boot;

public sealed class DefaultGameplayStateProperties : GameplayStateProperties
{
    /// <summary>Whether the game is just starting, so that the loading screen must be removed afterwards.</summary>
    public bool IsGameLoadingSequence { get; init; }
}

/// <summary>State of the game in the normal mode, with the home screen, the world map and matches.</summary>
public sealed class DefaultGameplayState()
    : GameplayState<DefaultGameplayStateProperties>(GameScenes.Gameplay)
{
    protected override async Task StartGameMode(Scene scene)
    {
        var home = ServiceController.Get<HomeController>();
        await home.PrepareHomeScreen();
        // Create the HUD of the match now, so that the first click on Play starts a match without delay.
        ServiceController.Get<UIController>().GetScreenSync<GameScreenView>();
        await Wait.NextFrame;
        home.Open();
        ServiceController.Get<GameplayController>().OnGameModeLoaded();
        if (Properties is { IsGameLoadingSequence: true })
            FinishLoading();
    }

    static void FinishLoading()
    {
        ServiceController.Get<LoadingTimeAndFPSDebugger>().GameLoaded();
        ServiceController.Get<NavBarUnlocksController>().UpdateNavBar(GameMode.Default);
        Scenes.FindComponent<UILoadingScreenView>()?.FadeOutAndDestroy();
        GameManager.SetTargetFrameRate(isGameplayActive: false);
        if (Scenes.Find(GameScenes.Preloader) is { } boot)
            Scenes.Unload(boot).Forget("Taking down the boot scene");
        PreferencesSaver.RegisterForUpdate();
    }
}
