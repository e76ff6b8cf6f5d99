using Tolva2.Screens;

namespace Tolva2.Boot;

public class GameplayStateProperties : IStateProperties
{
    /// <summary>The mode is there, and about to be seen.</summary>
    public Action? OnTransitionInCompleted { get; init; }
}

/// <summary>A mode while it is played. Its scene comes and goes with it, behind a curtain.</summary>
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
        ServiceController.TryGet<LoadingView>()?.Hide();
    }

    public sealed override async Task OnExit()
    {
        if (ServiceController.TryGet<LoadingView>() is { } loading)
            await loading.ShowAsync(LoadingView.LoadingViewType.MaskedTransition);
        if (_scene is not null)
            await Scenes.Unload(_scene);
    }

    /// <summary>All services of the scene run: the mode can take over.</summary>
    protected abstract Task StartGameMode(Scene scene);
}
