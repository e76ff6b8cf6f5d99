namespace Tolva2.Engine;

public enum LoopKind
{
    /// <summary>Each round starts where the first one did.</summary>
    Restart,

    /// <summary>Every second round runs backwards.</summary>
    BackAndForth,

    /// <summary>Each round starts where the last one ended.</summary>
    Incremental,
}

/// <summary>
/// A change over time. It starts with the next tween phase, reads its start value when it begins, and writes the exact
/// end value in its last step.
/// </summary>
public abstract class Tween : Awaitable
{
    public const int Endless = -1;

    enum State
    {
        Running,
        Completed,
        Killed,
    }

    State _state;
    float _elapsed;
    bool _hasBegun;

    /// <summary>One round, in seconds.</summary>
    public float Duration { get; private protected set; }

    /// <summary>What is changed. When it is destroyed, the tween ends without a word.</summary>
    public object? Target { get; internal set; }

    public object? Id { get; internal set; }

    public TimeSource TimeSource { get; internal set; }

    public bool IsPaused { get; internal set; }

    /// <summary>Time since the start, without the delay.</summary>
    public float Elapsed => Math.Max(0, _elapsed - DelaySeconds);

    public override bool IsOver => _state != State.Running;

    public bool IsComplete => _state == State.Completed;

    internal int LoopCount { get; set; } = 1;

    internal LoopKind LoopKind { get; set; }

    internal float DelaySeconds { get; set; }

    internal Action? Updated { get; set; }

    internal Action? Completed { get; set; }

    internal Action? Killed { get; set; }

    internal bool IsInSequence { get; set; }

    internal float DurationWithLoops =>
        LoopCount == Endless ? float.PositiveInfinity : Duration * LoopCount;

    internal float DurationWithLoopsAndDelay => DelaySeconds + DurationWithLoops;

    internal bool IsTargetDestroyed => Target is EngineObject { IsDestroyed: true };

    /// <summary>Ends the tween. The value stays, or jumps to its end when completion is asked for.</summary>
    public void Kill(bool complete = false)
    {
        if (IsOver)
            return;
        _state = complete ? State.Completed : State.Killed;
        if (complete)
        {
            EnsureBegun();
            ApplyStateAt(LoopCount == Endless ? Duration : DurationWithLoops);
            Safely.Run(Completed, "The end of a tween");
        }
        Safely.Run(Killed, "The end of a tween");
    }

    internal void Advance(float delta)
    {
        if (!IsOver && IsTargetDestroyed)
            _state = State.Killed;
        if (IsOver || IsPaused)
            return;
        _elapsed += delta;
        GoTo(_elapsed);
    }

    /// <summary>Shows the state at a time that counts from the start of the delay.</summary>
    internal void GoTo(float time)
    {
        _elapsed = time;
        if (time < DelaySeconds)
            return;
        EnsureBegun();
        if (IsOver)
            return;
        ApplyStateAt(Math.Min(Elapsed, DurationWithLoops));
        Safely.Run(Updated, "The update of a tween");
        if (Elapsed < DurationWithLoops || IsOver)
            return;
        _state = State.Completed;
        Safely.Run(Completed, "The end of a tween");
        Safely.Run(Killed, "The end of a tween");
    }

    /// <summary>Makes a finished tween ready for another round of its sequence; its start value is kept.</summary>
    internal void Rewind()
    {
        if (IsTargetDestroyed)
            return;
        _elapsed = 0;
        _state = State.Running;
        if (_hasBegun)
            ApplyStartState();
    }

    private protected virtual void ApplyStartState() => ApplyStateAt(0);

    /// <summary>Called once, when the start value has to be read.</summary>
    private protected abstract void OnBegin();

    /// <summary>Shows the state after this time, which is at most the total.</summary>
    private protected abstract void ApplyStateAt(float time);

    /// <summary>Which round this is, and how much of it has passed; a round that ends counts as full.</summary>
    private protected (int Round, float Share) GetLoopAt(float time)
    {
        if (Duration <= 0)
            return (Math.Max(0, LoopCount - 1), 1);
        if (time >= DurationWithLoops)
            return (LoopCount - 1, 1);
        var round = (int)(time / Duration);
        return (round, Math.Clamp(time / Duration - round, 0, 1));
    }

    void EnsureBegun()
    {
        if (_hasBegun)
            return;
        _hasBegun = true;
        try
        {
            OnBegin();
        }
        catch (Exception e)
        {
            _state = State.Killed;
            Log.Error("The start of a tween failed", e);
        }
    }
}
