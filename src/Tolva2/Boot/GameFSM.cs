namespace Tolva2.Boot;

/// <summary>
/// State machine of the game, with a stack of states. Requests to push or pop a state wait in a queue, and at most one is carried
/// out per frame. A state may therefore request the next state from its own callbacks.
/// </summary>
public sealed class GameFSM : IDisposable
{
    readonly Dictionary<Type, FSMStateBase> _states = [];
    readonly Stack<FSMStateBase> _stack = new();
    readonly Queue<(string Name, Func<Task> Run)> _commands = new();
    readonly CancellationTokenSource _lifetime = new();

    public GameFSM() => RunQueuedCommands().Forget("The game's state machine");

    /// <summary>The state on top of the stack, or null if the stack is empty.</summary>
    public FSMStateBase? CurrentState { get; private set; }

    public void Push<T>(IStateProperties? properties = null)
        where T : FSMStateBase, new()
    {
        // Each class of state has only one object. If the state is pushed again, it keeps its fields.
        if (!_states.TryGetValue(typeof(T), out var state))
            state = _states[typeof(T)] = new T();
        _commands.Enqueue(($"Pushing {state}", () => Push(state, properties)));
    }

    public void PopState() => _commands.Enqueue(("Popping a state", ExitTopState));

    /// <summary>Removes all states from the stack. The returned task completes when the last state has been removed.</summary>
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
        state.UnloadResources().Forget($"Unloading {state}");
    }
}
