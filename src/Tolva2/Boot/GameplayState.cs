using Tolva2.Screens;

namespace Tolva2.Boot;

public class GameplayStateProperties : IStateProperties
{
    /// <summary>Callback that runs when the game mode is loaded, just before it becomes visible.</summary>
    public Action? OnTransitionInCompleted { get; init; }
}

/// <summary>
/// Base class for states in which a game mode is played. The scene of the mode is loaded and unloaded with the state, while an
/// overlay covers the screen.
/// </summary>
public abstract class GameplayState<TProperties>(string sceneName) : FSMState<TProperties>
    where TProperties : GameplayStateProperties
{
    Scene? _scene;

    public sealed override async Task OnEnter()
    {
        _scene = await Scenes.Load(sceneName).Activate();
        await GameSceneLoader.InitializeServices();
        await StartGameMode(_scene);
        Properties?.OnTransitionInCompleted?.Invoke();
        ServiceController.Get<LoadingView>().Hide();
    }

    public sealed override async Task OnExit()
    {
        await ServiceController
            .Get<LoadingView>()
            .ShowAsync(LoadingView.LoadingViewType.MaskedTransition);
        if (_scene is not null)
            await Scenes.Unload(_scene);
    }

    /// <summary>Starts the game mode. Called when all services of the scene are ready.</summary>
    protected abstract Task StartGameMode(Scene scene);
}
