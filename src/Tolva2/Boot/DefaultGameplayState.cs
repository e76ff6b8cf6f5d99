using Tolva2.Debugging;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Boot;

public sealed class DefaultGameplayStateProperties : IStateProperties
{
    /// <summary>Only the first time after the start of the game.</summary>
    public bool IsGameLoadingSequence { get; init; }

    public Action? OnTransitionInCompleted { get; init; }
}

/// <summary>The classic game: home, map and matches.</summary>
public sealed class DefaultGameplayState : FSMState<DefaultGameplayStateProperties>
{
    Scene? _scene;

    public override async Task OnEnter()
    {
        _scene = await Scenes.Load(GameScenes.Gameplay).Activate();
        await GameSceneLoader.InitializeServices();
        await ServiceController.Get<HomeController>()!.Prepare();
        // Made here, the screen of the match does not hold up the first tap on Play.
        ServiceController.Get<UIController>()!.GetScreenSync<GameScreenView>();
        await Wait.NextFrame;
        ServiceController.Get<GameplayController>()!.OnGameModeLoaded();
        if (Properties is { IsGameLoadingSequence: true })
        {
            ServiceController.TryGet<LoadingTimeAndFPSDebugger>()?.GameLoaded();
            ServiceController.TryGet<NavBarUnlocksController>()?.UpdateNavBar(GameMode.Default);
            Scenes.FindFirst<UILoadingScreenView>()?.Leave();
            if (Scenes.Find(GameScenes.Preloader) is { } boot)
                Scenes.Unload(boot).Forget("Taking down the boot scene");
            PreferencesSaver.RegisterForUpdate();
        }
        Properties?.OnTransitionInCompleted?.Invoke();
        ServiceController.TryGet<LoadingView>()?.Hide();
    }

    public override async Task OnExit()
    {
        if (ServiceController.TryGet<LoadingView>() is { } loading)
            await loading.ShowAsync(LoadingView.LoadingViewType.MaskedTransition);
        if (_scene is not null)
            await Scenes.Unload(_scene);
    }
}
