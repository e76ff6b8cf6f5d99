namespace Tolva2.Engine;

public enum LoopKind
{
    /// <summary>Each loop starts at the same value as the first one.</summary>
    Restart,

    /// <summary>Every second loop runs backwards.</summary>
    BackAndForth,

    /// <summary>Each loop starts at the value where the last one ended.</summary>
    Incremental,
}

/// <summary>
/// Base class for animations that change a value over time. The start value is read when the animation begins, after its delay.
/// The last step sets exactly the end value.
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

    /// <summary>Length of one loop in seconds, without the delay.</summary>
    public float Duration { get; private protected set; }

    /// <summary>The object that is animated, or null. If it is destroyed, the tween ends without any callback.</summary>
    public object? Target { get; internal set; }

    public object? Id { get; internal set; }

    public TimeSource TimeSource { get; internal set; }

    public bool IsPaused { get; internal set; }

    /// <summary>Seconds since the start, without the delay.</summary>
    public float Elapsed => Math.Max(0, _elapsed - DelaySeconds);

    public override bool IsOver => _state != State.Running;

    public bool IsComplete => _state == State.Completed;

    internal int LoopCount { get; set; } = 1;

    internal LoopKind LoopKind { get; set; }

    internal float DelaySeconds { get; set; }

    internal Action? Updated { get; set; }

    internal Action? Completed { get; set; }

    internal bool IsInSequence { get; set; }

    internal float DurationWithLoops =>
        LoopCount == Endless ? float.PositiveInfinity : Duration * LoopCount;

    internal float DurationWithLoopsAndDelay => DelaySeconds + DurationWithLoops;

    internal bool IsTargetDestroyed => Target is EngineObject { IsDestroyed: true };

    /// <summary>Ends the tween. The animated value stays as it is or, if complete is true, jumps to its end.</summary>
    public void Kill(bool complete = false)
    {
        if (IsOver)
            return;
        _state = complete ? State.Completed : State.Killed;
        if (complete)
        {
            EnsureBegun();
            ApplyStateAt(LoopCount == Endless ? Duration : DurationWithLoops);
            Safely.Run(Completed, "The OnComplete callback of a tween");
        }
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

    /// <summary>Jumps to a time in seconds, counted from the start of the delay.</summary>
    internal void GoTo(float time)
    {
        _elapsed = time;
        if (time < DelaySeconds)
            return;
        EnsureBegun();
        if (IsOver)
            return;
        ApplyStateAt(Math.Min(Elapsed, DurationWithLoops));
        Safely.Run(Updated, "The OnUpdate callback of a tween");
        if (Elapsed < DurationWithLoops || IsOver)
            return;
        _state = State.Completed;
        Safely.Run(Completed, "The OnComplete callback of a tween");
    }

    /// <summary>Prepares the tween for the next loop of its sequence. The start value is not read again.</summary>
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

    /// <summary>Called once, after the delay, to read the start value.</summary>
    private protected abstract void OnBegin();

    /// <summary>Sets the animated value for a time in seconds, counted from the end of the delay.</summary>
    private protected abstract void ApplyStateAt(float time);

    /// <summary>Returns the number of the loop at this time, from 0, and the progress in that loop, from 0 to 1.</summary>
    private protected (int Loop, float Fraction) GetLoopAt(float time)
    {
        if (Duration <= 0)
            return (Math.Max(0, LoopCount - 1), 1);
        if (time >= DurationWithLoops)
            return (LoopCount - 1, 1);
        var loop = (int)(time / Duration);
        return (loop, Math.Clamp(time / Duration - loop, 0, 1));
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
            Log.Error("A tween could not read its start value, and was ended", e);
        }
    }
}
