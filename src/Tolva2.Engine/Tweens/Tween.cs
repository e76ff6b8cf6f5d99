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
public abstract class Tween : Ongoing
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

    public Pace Pace { get; internal set; }

    public bool IsPaused { get; internal set; }

    /// <summary>Time since the start, without the delay.</summary>
    public float Elapsed => Math.Max(0, _elapsed - DelaySeconds);

    public override bool IsOver => _state != State.Running;

    public bool IsComplete => _state == State.Completed;

    internal int Rounds { get; set; } = 1;

    internal LoopKind LoopKind { get; set; }

    internal float DelaySeconds { get; set; }

    internal Action? Updated { get; set; }

    internal Action? Completed { get; set; }

    internal Action? Killed { get; set; }

    internal bool IsInSequence { get; set; }

    internal float Total => Rounds == Endless ? float.PositiveInfinity : Duration * Rounds;

    internal float DelayAndTotal => DelaySeconds + Total;

    internal bool TargetIsGone => Target is EngineObject { IsDestroyed: true };

    /// <summary>Ends the tween. The value stays, or jumps to its end when completion is asked for.</summary>
    public void Kill(bool complete = false)
    {
        if (IsOver)
            return;
        _state = complete ? State.Completed : State.Killed;
        if (complete)
        {
            BeginOnce();
            Seek(Rounds == Endless ? Duration : Total);
            Safely.Run(Completed, "The end of a tween");
        }
        Safely.Run(Killed, "The end of a tween");
    }

    internal void Advance(float delta)
    {
        if (!IsOver && TargetIsGone)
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
        BeginOnce();
        if (IsOver)
            return;
        Seek(Math.Min(Elapsed, Total));
        Safely.Run(Updated, "The update of a tween");
        if (Elapsed < Total || IsOver)
            return;
        _state = State.Completed;
        Safely.Run(Completed, "The end of a tween");
        Safely.Run(Killed, "The end of a tween");
    }

    /// <summary>Makes a finished tween ready for another round of its sequence; its start value is kept.</summary>
    internal void Rewind()
    {
        if (TargetIsGone)
            return;
        _elapsed = 0;
        _state = State.Running;
        if (_hasBegun)
            ShowStart();
    }

    private protected virtual void ShowStart() => Seek(0);

    /// <summary>Called once, when the start value has to be read.</summary>
    private protected abstract void Begin();

    /// <summary>Shows the state after this time, which is at most the total.</summary>
    private protected abstract void Seek(float time);

    /// <summary>Which round this is, and how much of it has passed; a round that ends counts as full.</summary>
    private protected (int Round, float Share) RoundAt(float time)
    {
        if (Duration <= 0)
            return (Math.Max(0, Rounds - 1), 1);
        if (time >= Total)
            return (Rounds - 1, 1);
        var round = (int)(time / Duration);
        return (round, Math.Clamp(time / Duration - round, 0, 1));
    }

    void BeginOnce()
    {
        if (_hasBegun)
            return;
        _hasBegun = true;
        try
        {
            Begin();
        }
        catch (Exception e)
        {
            _state = State.Killed;
            Log.Error("The start of a tween failed", e);
        }
    }
}
