namespace Tolva2.Boot;

/// <summary>Base interface for values that a state receives when it is pushed onto the stack.</summary>
public interface IStateProperties;

/// <summary>
/// A state of the whole game, for example a game mode. The state machine awaits each callback before it continues.
/// </summary>
public abstract class FSMStateBase
{
    /// <summary>Called when the state is pushed onto the stack.</summary>
    public virtual Task OnEnter() => Task.CompletedTask;

    /// <summary>Called when the state is removed from the stack.</summary>
    public virtual Task OnExit() => Task.CompletedTask;

    /// <summary>Called whenever the state becomes the top one of the stack.</summary>
    public virtual Task OnEnable() => Task.CompletedTask;

    /// <summary>Called when another state is pushed on top of this one, and before <see cref="OnExit"/>.</summary>
    public virtual Task OnDisable() => Task.CompletedTask;

    public virtual Task LoadResources() => Task.CompletedTask;

    public virtual Task UnloadResources() => Task.CompletedTask;

    /// <summary>Called before <see cref="OnEnter"/>. Null keeps the properties of the previous push.</summary>
    public abstract void SetProperties(IStateProperties? properties);

    public override string ToString() => GetType().Name;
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

/// <summary>Base class for states that need no values.</summary>
public abstract class FSMState : FSMState<IStateProperties>;
