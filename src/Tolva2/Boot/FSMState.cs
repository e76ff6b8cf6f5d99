namespace Tolva2.Boot;

/// <summary>What a push may hand to a state.</summary>
public interface IStateProperties;

/// <summary>One state of the whole game. The machine awaits every callback before it goes on.</summary>
public abstract class FSMStateBase
{
    CancellationTokenSource? _cancellation;

    /// <summary>Once, when the state comes onto the stack.</summary>
    public virtual Task OnEnter() => Task.CompletedTask;

    /// <summary>Once, when the state leaves the stack.</summary>
    public virtual Task OnExit() => Task.CompletedTask;

    /// <summary>Each time the state comes to the top.</summary>
    public virtual Task OnEnable() => Task.CompletedTask;

    /// <summary>Each time the state is no longer on top.</summary>
    public virtual Task OnDisable() => Task.CompletedTask;

    public virtual Task LoadResources() => Task.CompletedTask;

    public virtual Task UnloadResources() => Task.CompletedTask;

    public abstract void SetProperties(IStateProperties? properties);

    public override string ToString() => GetType().Name;

    internal void CreateCancellationTokenSource() => _cancellation = new();

    internal void CancelAndDisposeTokenSource()
    {
        _cancellation?.Cancel();
        _cancellation?.Dispose();
        _cancellation = null;
    }
}

public abstract class FSMState<TProperties> : FSMStateBase
    where TProperties : class, IStateProperties
{
    protected virtual bool PropertiesRequired => false;

    protected TProperties? Properties { get; private set; }

    public override void SetProperties(IStateProperties? properties)
    {
        if (properties is null && PropertiesRequired)
            throw new ArgumentException($"Properties are required for state {GetType().Name}");
        if (properties is not (null or TProperties))
            throw new ArgumentException($"Properties must be of type {typeof(TProperties).Name}");
        Properties = properties as TProperties ?? Properties;
    }
}

/// <summary>A state that takes any properties, or none.</summary>
public abstract class FSMState : FSMState<IStateProperties>;
