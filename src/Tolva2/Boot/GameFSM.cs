namespace Tolva2.Boot;

/// <summary>
/// The stack of the game's states. Requests are carried out one after another, at most one a frame, so a state may ask for
/// the next one from inside its callbacks.
/// </summary>
public sealed class GameFSM : IDisposable
{
    readonly Dictionary<Type, FSMStateBase> _states = [];
    readonly Stack<FSMStateBase> _stack = new();
    readonly Queue<(string Name, Func<Task> Run)> _commands = new();
    readonly CancellationTokenSource _lifetime = new();

    public GameFSM() => RunQueuedCommands().Forget("The game's state machine");

    /// <summary>The state on top after the last command; nothing before the first.</summary>
    public FSMStateBase? CurrentState { get; private set; }

    public void Push<T>(IStateProperties? properties = null)
        where T : FSMStateBase, new()
    {
        // One object for each kind of state: a state that comes back is the same as before.
        if (!_states.TryGetValue(typeof(T), out var state))
            state = _states[typeof(T)] = new T();
        _commands.Enqueue(($"Pushing {state}", () => Push(state, properties)));
    }

    public void PopState() => _commands.Enqueue(("Popping a state", ExitTopState));

    /// <summary>Leaves every state; done when the last one is left.</summary>
    public Task ClearStateStack()
    {
        var cleared = new TaskCompletionSource();
        _commands.Enqueue(("Clearing the states", () => Clear(cleared)));
        return cleared.Task;
    }

    public void Dispose()
    {
        if (_lifetime.IsCancellationRequested)
            return;
        _lifetime.Cancel();
        _lifetime.Dispose();
    }

    async Task RunQueuedCommands()
    {
        var end = _lifetime.Token;
        while (!end.IsCancellationRequested)
        {
            if (_commands.TryDequeue(out var command))
                try
                {
                    await command.Run();
                }
                catch (Exception e)
                {
                    Log.Error($"{command.Name} failed", e);
                }
            await Wait.NextFrame;
        }
    }

    async Task Push(FSMStateBase state, IStateProperties? properties)
    {
        state.SetProperties(properties);
        _stack.TryPeek(out var previous);
        if (previous == state)
        {
            Log.Error($"Trying to push the same state {state}");
            return;
        }
        state.CreateCancellationTokenSource();
        var loading = state.LoadResources();
        if (previous is not null)
            await previous.OnDisable();
        await loading;
        await state.OnEnter();
        _stack.Push(state);
        await state.OnEnable();
        CurrentState = state;
    }

    async Task ExitTopState()
    {
        if (_stack.TryPop(out var state))
            await ExitState(state);
        if (_stack.TryPeek(out var below))
            await below.OnEnable();
        CurrentState = below;
    }

    async Task Clear(TaskCompletionSource cleared)
    {
        try
        {
            while (_stack.TryPop(out var state))
                await ExitState(state);
        }
        finally
        {
            CurrentState = null;
            cleared.SetResult();
        }
    }

    static async Task ExitState(FSMStateBase state)
    {
        await state.OnDisable();
        await state.OnExit();
        state.CancelAndDisposeTokenSource();
        state.UnloadResources().Forget($"Unloading {state}");
    }
}
